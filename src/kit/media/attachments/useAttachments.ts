import { computed, shallowReactive, type Ref } from 'vue'
import { alsoNamed, apiGet, listOrEmpty, number, record, text, textOrEmpty, type Read } from '@/core'
import { useLoad } from '../../data'
import { mapFileIdToUrl, uploadFileHelper, type FileItem } from '../upload'
import { fileKind } from './rules'

/** The attachments of a form or record: entries, or the ids of stored files joined by commas. */
export type Attachments = string | readonly (FileItem | string)[]

export const entriesOf = (attachments: Attachments | null) =>
  typeof attachments === 'string' ? attachments.split(/[\s,]+/).filter(Boolean) : attachments ?? []

const isText = (entry: unknown): entry is string => typeof entry === 'string'
const isLocal = (entry: FileItem | string) => !isText(entry) && entry.type === 0
const isUnresolved = (entry: FileItem | string) => isText(entry) || entry.type === 2
export const idOf = (entry: FileItem | string) => isText(entry) ? entry : entry.id

/** The attachments in a field's model, with functions to change them. */
export function useAttachments(model: Ref<Attachments>) {
  const entries = computed(() => entriesOf(model.value))

  /** Changes the model. It stays a text of ids if it was one and no new files were added. */
  function write(next: readonly (FileItem | string)[]) {
    model.value = isText(model.value) && next.every(isText) ? next.join() : next
  }

  return {
    entries,
    write,
    /** Uploads new files and returns the ids of all files. Files that were uploaded before aren't sent again. */
    async upload(): Promise<string[]> {
      const sent = entries.value
      if (!sent.some(isLocal)) return [...new Set(sent.map(idOf))]
      const stored = await uploadFileHelper(sent)
      write(entries.value.map(entry => isLocal(entry) ? stored[sent.indexOf(entry)] ?? entry : entry))
      return [...new Set(stored.map(idOf))]
    },
  }
}

const readFile = record({ id: textOrEmpty, original: alsoNamed(text, 'fileName'), size: number })

/** The attachments with the details that tiles show. The details of stored files are requested once. */
export function useFileItems(entries: () => readonly (FileItem | string)[]) {
  const found = shallowReactive(new Map<string, FileItem>())

  const unknown = computed(() => entries().filter(isUnresolved).map(idOf).filter(id => !found.has(id)))

  const lookup = useLoad({
    key: () => unknown.value.length > 0 && unknown.value,
    async load(ids) {
      const records = await apiGet({ url: 'admin/sys-file/list', params: { ids } }, listOrEmpty(readFile))
      // Keeps files that the back end doesn't find, so that saving the record doesn't remove them.
      for (const id of ids) found.set(id, toItem(records.find(record => record.id === id) ?? { id }))
    },
  })

  const items = computed(() => entries().map((entry): FileItem =>
    found.get(idOf(entry)) ?? (isText(entry) ? { type: 2, id: entry } : entry)))
  return { items, lookup }
}

const toItem = ({ id, original, size }: Read<typeof readFile>): FileItem =>
  ({ type: 1, id, url: mapFileIdToUrl(id), displayName: original, fileType: fileKind(original), fileSize: size })

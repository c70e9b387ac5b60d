import { computed, shallowReactive, type Ref } from 'vue'
import { apiGet } from '@/core'
import { useLoad } from '../../data'
import { mapFileIdToUrl, uploadFileHelper, type FileItem } from '../upload'
import { fileKind } from './rules'

/** What a form or a record holds: entries, or the ids of stored files joined by commas. */
export type Attachments = string | readonly (FileItem | string)[]

export const entriesOf = (attachments: Attachments | null) =>
  typeof attachments === 'string' ? attachments.split(/[\s,]+/).filter(Boolean) : attachments ?? []

const isText = (entry: unknown): entry is string => typeof entry === 'string'
const isLocal = (entry: FileItem | string) => !isText(entry) && entry.type === 0
const isUnresolved = (entry: FileItem | string) => isText(entry) || entry.type === 2
export const idOf = (entry: FileItem | string) => isText(entry) ? entry : entry.id

/** The entries behind a field's model, and how they change. */
export function useAttachments(model: Ref<Attachments>) {
  const entries = computed(() => entriesOf(model.value))

  /** A text stays a text as long as ids are all it holds. */
  function write(next: readonly (FileItem | string)[]) {
    model.value = isText(model.value) && next.every(isText) ? next.join() : next
  }

  return {
    entries,
    write,
    /** Stores what is still on the phone; gives the ids of all files. What has arrived once isn't sent again. */
    async upload(): Promise<string[]> {
      const sent = entries.value
      if (!sent.some(isLocal)) return [...new Set(sent.map(idOf))]
      const stored = await uploadFileHelper(sent)
      write(entries.value.map(entry => isLocal(entry) ? stored[sent.indexOf(entry)] ?? entry : entry))
      return [...new Set(stored.map(idOf))]
    },
  }
}

interface FileRecord { id: string, original?: string, fileName?: string, size?: number }

/** The entries as tiles show them: stored files are looked up, once each. */
export function useFileItems(entries: () => readonly (FileItem | string)[]) {
  const found = shallowReactive(new Map<string, FileItem>())

  const unknown = computed(() => entries().filter(isUnresolved).map(idOf).filter(id => !found.has(id)))

  const lookup = useLoad({
    key: () => unknown.value.length > 0 && unknown.value,
    async load(ids) {
      const records = await apiGet<FileRecord[] | null>({ url: 'admin/sys-file/list', params: { ids } }) ?? []
      // a file that the back end doesn't know keeps its place: the record must not lose it
      for (const id of ids) found.set(id, toItem(records.find(record => record.id === id) ?? { id }))
    },
  })

  const items = computed(() => entries().map((entry): FileItem =>
    found.get(idOf(entry)) ?? (isText(entry) ? { type: 2, id: entry } : entry)))
  return { items, lookup }
}

function toItem({ id, original, fileName, size }: FileRecord): FileItem {
  const displayName = original || fileName
  return { type: 1, id, url: mapFileIdToUrl(id), displayName, fileType: fileKind(displayName), fileSize: size }
}

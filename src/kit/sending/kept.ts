import { records } from '@/platform'
import type { FileItem } from '../data/upload'
import { toLocalItem } from '../media/attachments/localItem'

/** What has been sent and wasn't answered. */
export interface Sent {
  what: unknown
  at: Date
  /** The form as it stood then. */
  form: string
}

/** One filling-in of a form, as the phone keeps it beside the fields. */
export interface KeptDraft {
  /** When it was begun, in milliseconds. */
  since: number
  /** The form and its subject: "rating 4711". */
  name: string
  /** Where the form stands, to lead back to it. */
  address: string
  /** Its writer has left it by himself. */
  left?: boolean
  /** He has put it by: it stays in its form until it is sent. */
  stored?: boolean
  /** He has tapped to send it, and hasn't read yet what became of it. */
  awaited?: boolean
  /** Its form can find out by itself whether it has arrived. */
  findable?: boolean
  /** Nothing of it is kept but that it was sent. */
  secret?: boolean
  sent: readonly Sent[]
}

export type Values = Record<string, unknown>

const timeOf = ({ stored }: KeptDraft) => stored ? undefined : 86_400_000

/** A phone without room for them, or with a store that doesn't answer, is no reason to keep its user waiting. */
const quietly = (work: Promise<unknown>) => Promise.race([
  work.catch(error => console.warn('[draft]', error)),
  new Promise(resolve => setTimeout(resolve, 1000)),
])

const draftsOf = (writer: string) => `draft/${writer}/`
const nameOf = ({ name, since }: KeptDraft) => `${name}/${since}`
const fieldsOf = (writer: string, draft: KeptDraft) => `draft-field/${writer}/${nameOf(draft)}/`

/** Newest last. */
export async function findDrafts(writer: string) {
  const all = await records.list<KeptDraft>(draftsOf(writer)).catch(() => [])
  return all.sort((a, b) => a.since - b.since)
}

export const keepDraft = (writer: string, draft: KeptDraft) =>
  quietly(records.set(`${draftsOf(writer)}${nameOf(draft)}`, plain(draft), timeOf(draft)))

export async function removeDraft(writer: string, draft: KeptDraft) {
  await quietly(records.remove(`${draftsOf(writer)}${nameOf(draft)}`))
  await quietly(records.clear(fieldsOf(writer, draft)))
}

/** All that somebody has typed on this phone. */
export async function forgetDrafts(writer: string) {
  await quietly(records.clear(draftsOf(writer)))
  await quietly(records.clear(`draft-field/${writer}/`))
}

/** Each field by itself: who types a letter doesn't write all photos anew. */
export const keepField = (writer: string, draft: KeptDraft, name: string, value: unknown) => {
  const keep = (value: unknown) => records.set(fieldsOf(writer, draft) + name, { name, value }, timeOf(draft))
  return quietly(keep(value).catch(() => keep(withoutFilms(value))))
}

export async function readFields(writer: string, draft: KeptDraft): Promise<Values> {
  const fields = await records.list<{ name: string, value: unknown }>(fieldsOf(writer, draft)).catch(() => [])
  return Object.fromEntries(fields.map(({ name, value }) => [name, value]))
}

const isFilm = (value: unknown) => (Object(value) as Partial<FileItem>).fileType === 'video'
const withoutFilms = (value: unknown) => Array.isArray(value) ? value.filter(entry => !isFilm(entry)) : value

/** A copy that the phone can keep: files as they are, but not the addresses under which this run of the app shows them. */
export function plain<T>(value: T): T
export function plain(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || value instanceof Blob || value instanceof Date) return value
  if (Array.isArray(value)) return value.map(plain)
  const { raw, thumbnailUrl, ...others } = value as Partial<FileItem>
  if (raw && others.type === 0) return { type: 0, raw, fileType: others.fileType }
  return Object.fromEntries(
    Object.entries(others)
      .filter(([, content]) => content !== undefined)
      .map(([name, content]) => [name, plain(content)]),
  )
}

/** What was kept, as fields hold it. */
export function revived(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(revived)
  const { raw } = Object(value) as Partial<FileItem>
  return raw ? toLocalItem({ file: raw }) : value
}

/** Two values with one text are alike. */
export const textOf = (value: unknown) =>
  JSON.stringify(plain(value), (_, content) => content instanceof File ? [content.name, content.size] : content) ?? ''

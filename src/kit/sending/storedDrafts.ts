import { now, records } from '@/platform'
import type { FileItem } from '../media/upload'
import { getShiftLabelAt, timeText } from '../data/calendar'
import { toLocalItem } from '../media/attachments/localItem'
import { isStored, type DraftState } from './draftState'

/** Identifies a record among equal ones: by its id or, if the form changes the state of one record, by the time of the change. */
export type RecordKey = string | number

/** An attempt to send a form, to which no response has come. */
export interface Sent {
  what: unknown
  /** The records that equalled the form before it was sent; undefined if they aren't known. */
  equalBefore?: readonly RecordKey[]
  /** The text of the form's fields when it was sent, to notice later changes. */
  form: string
  /** Whether the request only saved the content, so that the user could submit it later. */
  isInterim?: boolean
}

/** The form that a draft belongs to and, where it has several, its subject: "report" or ["rating", taskId]. */
export type FormName = string | readonly [form: string, ...subject: (string | number | undefined)[]]

/** A draft as the phone stores it. Its fields are stored separately. */
export interface StoredDraft {
  /** The key of the form: its name and its subject, such as the id of a task, in one text. */
  name: string
  form: string
  subject: readonly string[]
  /** The time at which the draft was begun, in milliseconds since 1970. */
  since: number
  /** The address of the form's page. */
  address: string
  /** The title of the sheet that holds the form, if it isn't a part of its page. */
  title?: string
  /** What was chosen on the page, such as its day, by the names of the choices. The page can then show the form again. */
  chosen?: Readonly<Record<string, string | null>>
  /** The time at which the phone last stored the draft, in milliseconds since 1970. */
  storedAt?: number
  state: DraftState
  /** Whether the phone has also stored the fields that the user hasn't touched. Drafts from older versions may lack them. */
  hasDefaults?: boolean
  sent: readonly Sent[]
  /** The data that the form replaces or decides, as the user saw it before the input. */
  basis?: unknown
  /** The values that the user has tried to save at the back end since then. They are no changes by colleagues. */
  ownValues?: readonly unknown[]
  /** Whether the back end can tell if the form has arrived. */
  isFindable?: boolean
  /**
   * Whether the user has returned to the form to find out if it has arrived. The page may show the form no longer, such
   * as that of a machine which is scored by now. The user isn't asked again then.
   */
  isReturnedTo?: boolean
  /** Whether the phone stores only that the form was sent, not its fields, since they hold passwords. */
  isSecret?: boolean
}

export function createStoredDraft(formName: FormName, address: string): StoredDraft {
  const [form, ...subject] = [formName].flat().map(part => String(part ?? '')) as [string, ...string[]]
  return { name: [form, ...subject].join(' '), form, subject, since: now().getTime(), address, state: 'editing', sent: [] }
}

export type Values = Record<string, unknown>

/** The time in milliseconds after which the phone deletes a draft. Undefined for drafts that the user has saved for later. */
const lifetimeOf = ({ state }: StoredDraft) => isStored(state) ? undefined : 86_400_000

/**
 * Ignores errors of the phone's storage and waits for at most a second, so that a full or slow storage doesn't hold
 * up the user. Only for what the app stores by itself: a user who saves a draft has to learn whether it is stored.
 */
const quietly = (work: Promise<unknown>) => Promise.race([
  work.catch(error => console.warn('[draft]', error)),
  new Promise(resolve => setTimeout(resolve, 1000)),
])

const draftsPrefix = (writer: string) => `draft/${writer}/`
const keyOf = ({ name, since }: StoredDraft) => `${name}/${since}`
const fieldsPrefix = (writer: string, draft: StoredDraft) => `draft-field/${writer}/${keyOf(draft)}/`

const hour = 60 * 60_000
/** Milliseconds without input after which the user has gone home: within a shift, and once the shift has ended. */
const longBreak = { withinShift: 8 * hour, afterShift: hour }

const shiftAt = (time: Date) => getShiftLabelAt(timeText(time))

/**
 * Whether the user has gone home since the phone ended the app with a half-filled form. The form then counts as left:
 * if it opened by itself, one tap could send something that never took place. Many write just before and after the end
 * of their shift, so the end of the shift alone doesn't count.
 */
function isAbandoned({ state, storedAt = 0 }: StoredDraft) {
  const hasShiftEnded = shiftAt(new Date(storedAt)) !== shiftAt(now())
  return state === 'editing' && now().getTime() - storedAt > (hasShiftEnded ? longBreak.afterShift : longBreak.withinShift)
}

/** Returns the drafts of a user, the newest last. */
export async function findDrafts(writer: string) {
  const all = await records.list<StoredDraft>(draftsPrefix(writer)).catch(() => [])
  return all.map((draft): StoredDraft => isAbandoned(draft) ? { ...draft, state: 'left' } : draft).sort((a, b) => a.since - b.since)
}

const writeDraft = (writer: string, draft: StoredDraft) =>
  records.set(`${draftsPrefix(writer)}${keyOf(draft)}`, plain({ ...draft, storedAt: now().getTime() }), lifetimeOf(draft))

const writeField = (writer: string, draft: StoredDraft, name: string, value: unknown) =>
  records.set(fieldsPrefix(writer, draft) + name, { name, value }, lifetimeOf(draft))

export const storeDraft = (writer: string, draft: StoredDraft) => quietly(writeDraft(writer, draft))

export async function removeDraft(writer: string, draft: StoredDraft) {
  await quietly(records.remove(`${draftsPrefix(writer)}${keyOf(draft)}`))
  await quietly(records.clear(fieldsPrefix(writer, draft)))
}

/** Removes all drafts of a user from this phone. */
export async function forgetDrafts(writer: string) {
  await quietly(records.clear(draftsPrefix(writer)))
  await quietly(records.clear(`draft-field/${writer}/`))
}

/**
 * Stores one field of a draft. Fields are stored separately, so that a typed letter doesn't write all photos again.
 * Videos are left out if the phone has no room for them.
 */
export const storeField = (writer: string, draft: StoredDraft, name: string, value: unknown) =>
  quietly(writeField(writer, draft, name, value).catch(() => writeField(writer, draft, name, withoutFilms(value))))

/** Milliseconds after which saving a whole draft counts as failed. */
const longestSaving = 15_000

/** Stores a draft with all its fields. Rejects if the phone has no room for all of them, or doesn't answer. */
export async function storeWhole(writer: string, draft: StoredDraft, fields: Values) {
  const store = async () => {
    await Promise.all(Object.entries(fields).map(([name, value]) => writeField(writer, draft, name, value)))
    await writeDraft(writer, draft)
  }
  await Promise.race([store(), new Promise((_, reject) => setTimeout(reject, longestSaving, new Error('timeout')))])
}

export async function readFields(writer: string, draft: StoredDraft): Promise<Values> {
  const fields = await records.list<{ name: string, value: unknown }>(fieldsPrefix(writer, draft)).catch(() => [])
  return Object.fromEntries(fields.map(({ name, value }) => [name, value]))
}

const isFilm = (value: unknown) => (Object(value) as Partial<FileItem>).fileType === 'video'
const withoutFilms = (value: unknown) => Array.isArray(value) ? value.filter(entry => !isFilm(entry)) : value

/** Returns a copy that the phone can store. Object URLs of files are left out: they end with this run of the app. */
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

/** Turns a stored value back into the one that a field holds. */
export function revive(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(revive)
  const { raw } = Object(value) as Partial<FileItem>
  return raw ? toLocalItem({ file: raw }) : value
}

/** Returns a text by which values are compared: equal values have equal texts. */
export const textOf = (value: unknown) =>
  JSON.stringify(plain(value), (_, content) => content instanceof File ? [content.name, content.size] : content) ?? ''

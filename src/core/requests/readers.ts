import { inMillZone } from '@/platform/clock'
import { valueText } from '@/texts/valueText'
import { formatDateTime } from '../formats/times'
import { isFilled, readOrReport } from './readOrReport'

/**
 * Readers turn replies into records that the app can rely on. The back end leaves fields out, sends null for them, or
 * writes numbers as texts and the reverse. Each reader knows one kind of value. It returns undefined if the value is
 * missing or can't be read, and null if the app has no use for it.
 *
 *     const readFrame = record({
 *       machineNo: textOrEmpty,
 *       breakCount: number,
 *       spindles: listOf(number),
 *     })
 *     type Frame = Read<typeof readFrame>     { machineNo: string, breakCount?: number, spindles?: number[] }
 *     const getFrames = () => apiGet('mesmultidata/frames', listOf(readFrame))
 */
export type Reader<T> = (sent: unknown) => T

/** The type that a reader returns. */
export type Read<R extends Reader<unknown>> = NonNullable<ReturnType<R>>

/** Reads a text without blanks at its ends, since some back ends fill up work numbers and names with them. */
export const text: Reader<string | undefined> = sent => typedText(sent)?.trim()

/** Reads a text that users have written, with all its blanks. They often indent their first line. */
export const typedText: Reader<string | undefined> = sent => {
  if (typeof sent === 'string' || typeof sent === 'number') return valueText(sent)
  return typeof sent === 'boolean' ? String(sent) : undefined
}

/**
 * Reads a text or an id for which some back ends send 0 or false if there is none. It is null then, and undefined if the
 * reply lacks it.
 */
export const filledText: Reader<string | null | undefined> = sent => {
  const written = text(sent)
  return written === '0' || written === 'false' ? null : written
}

export type Id = string | number

/** Reads an id that requests send back as it came: 7 as a number, "7" as a text. */
export const idAsSent: Reader<Id | undefined> = sent => typeof sent === 'string' || typeof sent === 'number' ? sent : undefined

/**
 * Reads a date and time as "2025-06-18 14:20:00", the form that the app compares and sends, in the mills' time zone.
 * Some back ends write "2025-06-18T14:20:00.000", add a time zone, or send the seconds or milliseconds since 1970, and 0
 * for a missing time. Other texts, such as a date, stay unchanged.
 */
export const time: Reader<string | undefined> = sent => {
  const written = text(sent)
  if (!written || written === '0') return written && ''
  if (/^(\d{10}|\d{13})$/.test(written)) return timeAt(Number(written.padEnd(13, '0')))

  const [, day, minutes, seconds = ':00', zone, zoneMinutes = '00'] = dayAndTime.exec(written) ?? []
  if (!day) return written.replace(/^(\d\d:\d\d:\d\d)\.\d+$/, '$1')
  if (!zone) return `${day} ${minutes}${seconds}`
  return timeAt(Date.parse(`${day}T${minutes}${seconds}${zone === 'Z' ? zone : `${zone}:${zoneMinutes}`}`))
}

/** Matches "2025-06-18T14:20" and "2025-06-18 14:20:00.000 +0800", but not the span "2025-06-18 10:00-12:00". */
const dayAndTime = /^(\d{4}-\d\d-\d\d)(?:T| (?=\d\d:\d\d:))(\d\d:\d\d)(:\d\d)?(?:\.\d+)? ?(?:(Z|[+-]\d\d):?(\d\d)?)?$/

const timeAt = (moment: number) => formatDateTime(inMillZone(moment), 'yyyy-MM-dd HH:mm:ss')

/** Reads a day as "2025-06-18". Some back ends write a time behind it, "2025-6-18" or "2025/6/18". */
export const dateOnly: Reader<string | undefined> = sent =>
  time(sent)?.replace(/^(\d{4})[-/](\d\d?)[-/](\d\d?)(?!\d).*$/, (_, year, month, day) => [year, month.padStart(2, '0'), day.padStart(2, '0')].join('-'))

/**
 * Returns a reader for days that may lack their year or month: "06月17日" and "17日" become "2025-06-17", the first
 * such day from `first` on.
 */
export const dayFrom = (first: string): Reader<string | undefined> => sent => {
  const parts = dateOnly(sent)?.match(/\d+/g)?.map(part => part.padStart(2, '0')) ?? []
  const written = parts.join('-')
  if (!written || parts.length > 2) return written || undefined
  const [year, month, date] = first.split('-').map(Number) as [number, number, number]
  for (let later = 0; later < 366; later++) {
    const day = formatDateTime(new Date(year, month - 1, date + later), 'yyyy-MM-dd')
    if (day.endsWith(`-${written}`)) return day
  }
  return undefined
}

/** Reads the ids of stored files, joined by commas. Some endpoints send a list of ids or of files. */
export const fileIds: Reader<string | undefined> = sent =>
  Array.isArray(sent) ? sent.map(file => text(anyRecord(file)?.id ?? file)).filter(Boolean).join() : text(sent)

export const number: Reader<number | undefined> = sent => {
  const figure = typeof sent === 'string' && sent.trim() ? Number(sent) : sent
  return typeof figure === 'number' && Number.isFinite(figure) ? figure : undefined
}

/** An amount in yuan, or the words that the back end sends in its place, such as "未发放" (not paid yet). */
export type Amount = number | string

/**
 * Reads an amount. Some back ends separate its thousands or add the unit: "12,345.60元". Others send false for a missing
 * amount.
 */
export const amount: Reader<Amount | undefined> = sent => {
  const written = sent === false ? undefined : text(sent)
  const figure = written?.replace(/\s*元$/, '')
  const isGrouped = /^[-+]?\d{1,3}(,\d{3})+(\.\d+)?$/.test(figure ?? '')
  return number(sent) ?? number(isGrouped ? figure?.replace(/,/g, '') : figure) ?? (written || undefined)
}

/** Reads a boolean. Some endpoints write it as 1 or 0. */
export const flag: Reader<boolean | undefined> = sent => {
  const written = String(sent)
  if (['true', '1'].includes(written)) return true
  return ['false', '0'].includes(written) ? false : undefined
}

/** Reads one of the given codes, which the back end may send as a number or as a text. */
export const oneOf = <const Code extends string | number>(...codes: readonly Code[]): Reader<Code | undefined> =>
  sent => codes.find(code => String(code) === String(sent))

export const orElse = <T, Otherwise>(read: Reader<T>, otherwise: Otherwise): Reader<NonNullable<T> | Otherwise> =>
  sent => readOrReport(read, sent) ?? otherwise

/** Reads a text that every record has, such as a name, a time or an id. Returns an empty text if it is missing. */
export const textOrEmpty = orElse(text, '')

/** The names of the fields in which endpoints send a list. */
const listNames = ['records', 'taskList', 'details', 'data', 'list', 'machines']

/** Returns the records that may be the page of a list: the whole reply, or its field `page` or `data`. */
const pagesIn = (sent: unknown) => [sent, anyRecord(sent)?.page, anyRecord(sent)?.data].filter(isRecord)

/** Reads a list. Some endpoints send it as a field of an object. Leaves out the entries that `read` can't read. */
export const listOf = <T>(read: Reader<T>): Reader<NonNullable<T>[] | undefined> => sent => {
  const list = isRecord(sent) ? pagesIn(sent).flatMap(page => listNames.map(name => page[name])).find(Array.isArray) : sent
  return seriesOf(read)(list)?.filter(entry => entry !== undefined && entry !== null)
}

/** Like `listOf`, for lists that count as empty if they are missing. */
export const listOrEmpty = <T>(read: Reader<T>): Reader<NonNullable<T>[]> => sent => readOrReport(listOf(read), sent) ?? []

/** Reads a list. Some endpoints send a single entry without a list around it. */
export const oneOrMoreOf = <T>(read: Reader<T>): Reader<NonNullable<T>[] | undefined> =>
  sent => sent === undefined || sent === null ? undefined : listOf(read)([sent].flat())

/** Reads a list in which unreadable entries stay as gaps, for figures that are matched by position with another list. */
export const seriesOf = <T>(read: Reader<T>): Reader<T[] | undefined> =>
  sent => Array.isArray(sent) ? sent.map((entry, place) => readOrReport(read, entry, place)) : undefined

/** Reads an object with any keys, such as ids or dates, whose values are all of one kind. */
export const byName = <T>(read: Reader<T>): Reader<Record<string, NonNullable<T>> | undefined> => sent =>
  isRecord(sent)
    ? Object.fromEntries(Object.entries(sent)
      .map(([name, value]) => [name, readOrReport(read, value, name)] as const)
      .filter((entry): entry is [string, NonNullable<T>] => entry[1] !== undefined && entry[1] !== null))
    : undefined

/** Reads an object without checking its fields. */
export const anyRecord: Reader<Record<string, unknown> | undefined> = sent => isRecord(sent) ? sent : undefined

/** Reads a field. It gets the whole record, too, for a value that depends on other fields. */
type FieldReader<T> = (sent: unknown, record: Readonly<Record<string, unknown>>) => T
type Fields = Record<string, FieldReader<unknown>>
type Optional<F extends Fields> = { [Name in keyof F]: undefined extends ReturnType<F[Name]> ? Name : never }[keyof F]
type RecordOf<F extends Fields> =
  & { [Name in keyof Omit<F, Optional<F>>]: ReturnType<F[Name]> }
  & { [Name in keyof Pick<F, Optional<F>>]?: ReturnType<F[Name]> }
type Flat<T> = { [Name in keyof T]: T[Name] }

/**
 * Reads an object with the given fields. Other fields stay unchanged, since some objects are sent back as a whole.
 * `...readFrame.fields` reuses the fields of `readFrame` in another reader.
 */
export function record<const F extends Fields>(fields: F): Reader<Flat<RecordOf<F>> | undefined> & { fields: F } {
  const read = (sent: unknown) => {
    if (!isRecord(sent)) return undefined
    const values: Record<string, unknown> = { ...sent }
    for (const [name, readField] of Object.entries(fields)) {
      const value = readOrReport(own => readField(own, sent), sent[name], name)
      if (value === undefined) delete values[name]
      else values[name] = value
    }
    return values as Flat<RecordOf<F>>
  }
  return Object.assign(read, { fields })
}

/**
 * Reads a field that other replies name differently. The first name with a value counts.
 *
 *     record({ completeTime: alsoNamed(time, 'finishTime') })
 */
export const alsoNamed = <T>(read: Reader<T>, ...others: string[]): FieldReader<T> => (sent, record) => {
  const value = read(sent)
  return isFilled(value) ? value : others.map(name => readOrReport(read, record[name], name)).find(isFilled) ?? value
}

/** Returns the text of the first of these fields that has one, for records whose fields are all named differently. */
export const firstText = (record: Readonly<Record<string, unknown>>, ...names: string[]) =>
  names.map(name => filledText(record[name])).find(Boolean) ?? ''

/** Adds the whole record as it was sent, named `received`, for requests that send it back. */
export const withReceived = <T extends object>(read: Reader<T | undefined>): Reader<T & { received: object } | undefined> => sent => {
  const value = read(sent)
  return value && { ...value, received: sent as object }
}

const isRecord = (sent: unknown): sent is Record<string, unknown> => typeof sent === 'object' && sent !== null && !Array.isArray(sent)

/** Reads content that stands alone or, with some back ends, in the field `data` beside others such as `success`. */
export const contentOf = <T>(read: Reader<T>): Reader<T> => sent => read(anyRecord(sent)?.data ?? sent)

/** Reads one page of a long list. Not every endpoint sends the length of the list. */
export const pageOf = <T>(read: Reader<T>) => (sent: unknown) => {
  const numberIn = (name: string) => pagesIn(sent).map(page => number(page[name])).find(value => value !== undefined)
  return {
    records: listOf(read)(sent) ?? [],
    total: numberIn('total'),
    pages: numberIn('pages'),
    size: numberIn('size'),
  }
}

/*
 * Defines the form that all log entries share and turns them into text. The list of details and
 * the copied text both go through shownTitle and shownDetails, so the same masking applies to
 * both.
 */
import { formatDateTime, maskSecrets } from '@/core'
import type { Tone } from '@/kit'

export interface LogEntry {
  ts?: number
  marks: readonly (string | number)[]
  title: string
  tone?: Tone
  details?: Readonly<Record<string, unknown>>
}

/** Masks secrets in the entries that are shown or copied. */
export const shownTitle = ({ title }: LogEntry) => maskSecrets(title)
/**
 * Masks before converting to text, while the keys are still there to go by. Undefined and empty
 * values are dropped, but 0 and false stay.
 */
export const shownDetails = ({ details = {} }: LogEntry) =>
  Object.entries(maskSecrets(details))
    .filter(([, value]) => value !== undefined && value !== '')
    .map(([label, value]) => ({ label, text: asText(value) }))

/**
 * Text that holds a JSON object or list is indented; text that only begins like one, such as
 * "[loom] stuck", stays as it is.
 */
function asText(value: unknown): string {
  if (typeof value !== 'string') return JSON.stringify(value, null, 2)
  try {
    return /^[[{]/.test(value) ? asText(JSON.parse(value)) : value
  } catch {
    return value
  }
}

export function toText(entry: LogEntry) {
  const time = entry.ts ? [formatDateTime(entry.ts, 'YYYY-MM-DD HH:mm:ss')] : []
  const head = [...[...time, ...entry.marks].map(mark => `[${mark}]`), shownTitle(entry)].join(' ')
  return [head, ...shownDetails(entry).map(({ label, text }) => `${label}: ${text}`)].join('\n')
}

import type { Reader } from './readers'

/** Whether the back end has sent a value, and not null or an empty text in its place. */
export const isFilled = (value: unknown) => value !== undefined && value !== null && value !== ''

/** Where the value that is being read stands: "forum/post/page records 0 title". */
let place = ''

/**
 * Reads a part of a reply that stands under `name`. In development and tests, a value that `read` can't read becomes
 * an error on the console. Builds that are shipped don't contain this report.
 */
export function readOrReport<T>(read: Reader<T>, sent: unknown, name: string | number = ''): T {
  // Tests also read replies in Node, which has no `env`.
  if (!import.meta.env?.DEV && import.meta.env?.MODE !== 'test') return read(sent)
  const outer = place
  place = `${outer} ${name}`.trim()
  try {
    const value = read(sent)
    if (value === undefined && isFilled(sent)) console.error(`Unreadable: ${place}: ${JSON.stringify(sent)}`)
    return value
  } finally {
    place = outer
  }
}

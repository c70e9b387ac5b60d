import { refuse } from './refusal'

// The simulated mills use Beijing time, whatever the time zone of this computer.
process.env.TZ = 'Asia/Shanghai'

/** The clock of the simulated mills. It shows the computer's time until it is set, and runs on from the new time. */
export function createClock() {
  let ahead = 0
  let stoppedAt: number | undefined
  const watchers = new Set<(ms: number) => unknown>()
  let settled: Promise<unknown> = Promise.resolve()
  const now = () => new Date((stoppedAt ?? Date.now()) + ahead)

  const move = (ms: number) => {
    ahead += ms
    settled = Promise.allSettled([settled, ...[...watchers].map(watcher => watcher(ms))])
  }

  return {
    now,
    set: (to: Date | string) => move((typeof to === 'string' ? readTime(to) : to).getTime() - now().getTime()),
    advance: (ms: number) => move(ms),
    /** Lets the clock stand still, also on phones that are opened later. */
    stop: () => { stoppedAt = Date.now() },
    get isStopped() { return stoppedAt !== undefined },
    /** Calls `watcher` whenever the clock is set or advanced. `ms` is the number of milliseconds that the clock jumped. */
    onMove: (watcher: (ms: number) => unknown) => void watchers.add(watcher),
    /** Resolves when the promises that the watchers returned have settled. */
    get settled() { return settled },
  }
}

export type Clock = ReturnType<typeof createClock>

export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** Returns the time that is `ms` milliseconds after another one, or before it if `ms` is negative. */
export const addTime = (time: Date, ms: number) => new Date(time.getTime() + ms)

/** Returns a function for `sort` that orders records by their time. */
export const earliestFirst = <Item>(timeOf: (item: Item) => Date) => (one: Item, other: Item) =>
  timeOf(one).getTime() - timeOf(other).getTime()
export const latestFirst = <Item>(timeOf: (item: Item) => Date) => (one: Item, other: Item) =>
  timeOf(other).getTime() - timeOf(one).getTime()

const two = (part: number) => String(part).padStart(2, '0')

/** Writes a day as "2025-06-18". */
export const writeDay = (date: Date) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`

/** Writes a time as "2025-06-18 14:20:00", the format in requests and responses. */
export function writeTime(date: Date): string
export function writeTime(date: Date | undefined): string | undefined
export function writeTime(date: Date | undefined) {
  return date && `${writeDay(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`
}

/** Writes a number of seconds as "02:45:10". */
export const writeSeconds = (seconds: number | undefined) => seconds === undefined ? null
  : [seconds / 3600, seconds % 3600 / 60, seconds % 60].map(part => two(Math.floor(part))).join(':')

/** Reads "2025-06-18" or "2025-06-18 14:20:00" as local time. */
export function readTime(text: string | undefined) {
  const time = new Date(text?.length === 10 ? `${text}T00:00:00` : String(text).replace(' ', 'T'))
  return Number.isNaN(time.getTime()) ? refuse('时间无效') : time
}

/** Reads the start and the end of a span of time. Refuses spans that are longer than `most` milliseconds. */
export function readSpan(start: string | undefined, end: string | undefined, most = 31 * DAY): [Date, Date] {
  const [from, to] = [readTime(start), readTime(end)]
  return to.getTime() - from.getTime() > most ? refuse('时间范围过长') : [from, to]
}

/** Returns the day that is `days` after another one, both written as "2025-06-18". */
export const addDays = (day: string, days: number) => writeDay(addTime(readTime(day), days * DAY))

/** Reads the day with which an id begins: "2025-06-18" for "2025061810020101-Spinning-005". */
export const dayOfId = (id: string) => id.slice(0, 8).replace(/(....)(..)(..)/, '$1-$2-$3')

import { ref } from 'vue'
import { storage } from './storage'

/** Minutes by which the mills' time is ahead of UTC. */
const zone = 8 * 60
const second = 1000

const storedUnder = 'zel-clock-ahead'

/**
 * Milliseconds by which the back end's clock is ahead of the phone's; 0 until an answer has told the time. It is stored:
 * the app would take stored drafts for outdated if it began with the phone's wrong time.
 */
const ahead = ref(storage.get<number>(storedUnder) ?? 0)

function setAhead(ms: number) {
  ahead.value = ms
  storage.set(storedUnder, ms)
}

// eslint-disable-next-line no-restricted-syntax -- the one place that reads the phone's clock
const phoneTime = () => Date.now()

/**
 * The one clock of the app: the back end's, in the mills' time, in which it writes all its times. Phones may be set to
 * another zone, and their clocks may be wrong by minutes or days.
 * Whatever is computed from it is computed anew when an answer sets it right.
 */
export function now() {
  const time = new Date(phoneTime() + ahead.value)
  time.setMinutes(time.getMinutes() + time.getTimezoneOffset() + zone)
  return time
}

/**
 * Sets the clock by the answer to a request: called as the request is sent, it gives the function that takes the
 * answer's headers. They name whole seconds, and the answer was written at some moment between the two calls, so the
 * clock moves only when it can't be right. It never goes ahead of the back end's, which refuses times to come.
 */
export function awaitTime() {
  const sentAt = phoneTime()
  return (headers: Headers) => {
    const isOwnAnswer = /json/.test(headers.get('content-type') ?? '') // and not the page of a Wi-Fi
    const writtenAt = Date.parse(headers.get('date') ?? '') + (Number(headers.get('age')) || 0) * second
    if (!isOwnAnswer || Number.isNaN(writtenAt)) return // a back end on another host can hide its time
    const least = writtenAt - phoneTime()
    const most = mayBeKept(headers) ? Infinity : writtenAt + second - sentAt
    if (ahead.value < least - second || ahead.value > most) setAhead(least)
  }
}

/** Whether the answer may come from the phone's own cache, where it has grown older than it says. */
const mayBeKept = (headers: Headers) => !/no-store|no-cache|max-age=0/.test(headers.get('cache-control') ?? '')
  && ['cache-control', 'expires', 'last-modified', 'etag'].some(name => headers.has(name))

const passed = { seconds: ref(0), minutes: ref(0) }

/** As `now`, for texts that go on with the time: "5分钟前" is drawn anew four times a minute, a countdown each second. */
export function currentTime(precision: keyof typeof passed = 'minutes') {
  void passed[precision].value
  return now()
}

export function followTime() {
  setInterval(() => { passed.seconds.value++ }, second)
  setInterval(() => { passed.minutes.value++ }, 15 * second)
}

import { ref } from 'vue'
import { storage } from './storage'

/** Minutes by which the mills' time zone is ahead of UTC. */
const zone = 8 * 60
const second = 1000

const storedUnder = 'zel-clock-ahead'

/**
 * Milliseconds by which the back end's clock is ahead of the phone's; 0 until a response has told the time. The value
 * is stored, so that a phone with a wrong clock doesn't take stored drafts for outdated at its next start.
 */
const ahead = ref(storage.get<number>(storedUnder) ?? 0)

function setAhead(ms: number) {
  ahead.value = ms
  storage.set(storedUnder, ms)
}

// eslint-disable-next-line no-restricted-syntax -- the one place that reads the phone's clock
const phoneTime = () => Date.now()

/** Returns a date whose hours and days are those in the mills' time zone. `moment` has milliseconds since 1970. */
export function inMillZone(moment: number) {
  const time = new Date(moment)
  time.setMinutes(time.getMinutes() + time.getTimezoneOffset() + zone)
  return time
}

/**
 * The clock of the app: the back end's time, in the mills' time zone. The phone's clock can be wrong by minutes or
 * days, and its zone can be another one. Computed values that use `now` are updated when a response corrects the
 * clock.
 */
export const now = () => inMillZone(phoneTime() + ahead.value)

/**
 * Sets the clock by the response to a request. Call it when the request is sent, and pass the headers of the response
 * to the function that it returns. The `date` header has whole seconds and was written between the two calls, so the
 * clock moves only when it is certainly wrong. It never runs ahead of the back end, which refuses future times.
 */
export function awaitTime() {
  const sentAt = phoneTime()
  return (headers: Headers) => {
    const isOwnAnswer = /json/.test(headers.get('content-type') ?? '') // The login page of a Wi-Fi isn't JSON.
    const writtenAt = Date.parse(headers.get('date') ?? '') + (Number(headers.get('age')) || 0) * second
    if (!isOwnAnswer || Number.isNaN(writtenAt)) return // The browser can hide the `date` header of a back end on another host.
    const least = writtenAt - phoneTime()
    const most = mayBeKept(headers) ? Infinity : writtenAt + second - sentAt
    if (ahead.value < least - second || ahead.value > most) setAhead(least)
  }
}

/** Whether the response may come from the phone's cache, where it is older than its headers say. */
const mayBeKept = (headers: Headers) => !/no-store|no-cache|max-age=0/.test(headers.get('cache-control') ?? '')
  && ['cache-control', 'expires', 'last-modified', 'etag'].some(name => headers.has(name))

const passed = { seconds: ref(0), minutes: ref(0) }

/** Like `now`, but texts that use it are updated: "5分钟前" four times a minute, a countdown every second. */
export function currentTime(precision: keyof typeof passed = 'minutes') {
  void passed[precision].value
  return now()
}

/** Keeps the time running, also if the user sets the phone's clock back. */
export function followTime() {
  // The phone's time minus that of a clock which nobody can set. It grows while the phone sleeps, since that clock may
  // stop, so only a smaller value tells of a changed clock.
  const offset = () => phoneTime() - performance.now()
  let before = offset()
  setInterval(() => {
    const setBack = before - offset()
    if (setBack > second) setAhead(ahead.value + setBack)
    before = offset()
    passed.seconds.value++
  }, second)
  setInterval(() => { passed.minutes.value++ }, 15 * second)
}

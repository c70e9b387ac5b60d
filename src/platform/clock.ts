/** Minutes by which the mills' time is ahead of UTC. */
const ahead = 8 * 60

/**
 * The one clock of the app: the mills' time, in which the back end writes all its times. Many phones in the west of
 * the country go two hours behind.
 */
export function now() {
  const time = new Date()
  time.setMinutes(time.getMinutes() + time.getTimezoneOffset() + ahead)
  return time
}

/** The state of a player. */
interface Played {
  currentTime: number
  duration: number
  /** The end of the loaded range around the current position, in seconds. */
  loadedTo: number
}

/** Whether a movement is a flick: short and quick. A flick always moves on by exactly one film. */
export const isFlick = (pixels: number, milliseconds: number) => Math.abs(pixels) > 50 && milliseconds < 300

/** The position at which a film continues. */
export const resumesAt = (position = 0) => position > 0.3 ? position : 0

/** Whether enough is loaded to use the connection for the next film. */
export const isAhead = ({ currentTime, duration, loadedTo }: Played) =>
  loadedTo > 0 && (loadedTo >= duration - 0.3 || loadedTo - currentTime >= 10)

/** Whether playback has moved on since the film ran out of data. Otherwise a spinner shows, and later the film is restarted. */
export const isMoving = (before: number, now: number) => now - before > 0.12 || now < before
export const isStuck = (before: number, now: number) => Math.abs(now - before) <= 0.3

/** The position at which a film restarts. Below half a second it begins anew. */
export const restartsAt = (position: number) => position > 0.5 ? position : 0

const rates = [0.75, 1, 1.25, 1.5, 2]
export const rateAfter = (rate: number) => rates[(rates.indexOf(rate) + 1) % rates.length]!

export const tries = 3

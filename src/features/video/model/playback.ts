/** The loading state of a video player. All values are in seconds. */
interface Played {
  currentTime: number
  duration: number
  /** The end of the part that has loaded around the current position. */
  loadedTo: number
}

/** Whether the movement of a finger is a flick: short and quick. A flick always moves on by exactly one video. */
export const isFlick = (pixels: number, milliseconds: number) => Math.abs(pixels) > 50 && milliseconds < 300

/** The position in seconds at which a video continues when the user returns to it. */
export const resumesAt = (position = 0) => position > 0.3 ? position : 0

/** Whether the current video has loaded far enough ahead, so that the next one can begin to load. */
export const isAhead = ({ currentTime, duration, loadedTo }: Played) =>
  loadedTo > 0 && (isWhole({ currentTime, duration, loadedTo }) || loadedTo - currentTime >= 10)

/** Whether the rest of the video has loaded, so that it no longer uses the connection. */
export const isWhole = ({ duration, loadedTo }: Played) => loadedTo >= duration - 0.3

/**
 * Whether the video has moved on since it had to wait for data. If not, a spinner appears, and after some seconds the
 * video is restarted.
 */
export const isMoving = (before: number, now: number) => now - before > 0.12 || now < before
export const isStuck = (before: number, now: number) => Math.abs(now - before) <= 0.3

/** The position in seconds from which a stuck video is started again. */
export const restartsAt = (position: number) => position > 0.5 ? position : 0

const rates = [0.75, 1, 1.25, 1.5, 2]
export const rateAfter = (rate: number) => rates[(rates.indexOf(rate) + 1) % rates.length]!

export const tries = 3

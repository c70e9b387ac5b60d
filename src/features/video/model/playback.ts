/** What a player tells of itself. */
interface Played {
  currentTime: number
  duration: number
  /** Up to where it is loaded without a gap from where it plays, in seconds. */
  loadedTo: number
}

/** A short, quick move of the finger goes on by one film, wherever it ends. */
export const isFlick = (pixels: number, milliseconds: number) => Math.abs(pixels) > 50 && milliseconds < 300

/** Where a film goes on that was left at a position. */
export const resumesAt = (position = 0) => position > 0.3 ? position : 0

/** It has enough to play, so the line is free for the next one. */
export const isAhead = ({ currentTime, duration, loadedTo }: Played) =>
  loadedTo > 0 && (loadedTo >= duration - 0.3 || loadedTo - currentTime >= 10)

/** Since it ran out of data, has it moved on? In that case nobody needs a wheel, and after a longer while nobody has to start it again. */
export const isMoving = (before: number, now: number) => now - before > 0.12 || now < before
export const isStuck = (before: number, now: number) => Math.abs(now - before) <= 0.3

/** A restart of less than this begins anew. */
export const restartsAt = (position: number) => position > 0.5 ? position : 0

const rates = [0.75, 1, 1.25, 1.5, 2]
export const rateAfter = (rate: number) => rates[(rates.indexOf(rate) + 1) % rates.length]!

export const tries = 3

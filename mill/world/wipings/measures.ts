import { writeTime } from '../../clock'
import type { World } from '../../world'
import { isDone, isFrame, type Wiping } from './wiping'

/** Target times in seconds: cleaning before the ends are joined, joining them, and the whole stop. */
export const standards = { front: 50 * 60, join: 30 * 60, total: 120 * 60 }

/** The machine stops a little after its leader has started the wiping in the app. */
export const stoppedAt = (world: World, { id, started, finish }: Wiping) =>
  started && new Date(Math.min(finish!.getTime(), started.getTime() + world.random(`stop ${id}`).whole(20, 240) * 1000))

/** Times of a wiping, measured by the sensors of the spindles. */
export interface Measures extends Record<keyof typeof standards, number> {
  /** Ends still open when the target time for joining was over. */
  breaks: number
}

export function measuresOf(world: World, wiping: Wiping): Measures | undefined {
  if (!isFrame(wiping) || !isDone(wiping, world.now())) return undefined
  const chance = world.random(`measures ${wiping.id}`)
  const total = Math.round((wiping.finish!.getTime() - stoppedAt(world, wiping)!.getTime()) / 1000)
  const part = (share: number) => Math.round(total * (share + 0.08 * chance.next()))
  return { total, front: part(0.36), join: part(0.18), breaks: chance.chance(0.55) ? 0 : chance.whole(1, 9) }
}

const two = (part: number) => String(Math.floor(part)).padStart(2, '0')

/** Writes seconds as "02:45:10". */
export const writeSeconds = (seconds: number | undefined) =>
  seconds === undefined ? null : [seconds / 3600, seconds % 3600 / 60, seconds % 60].map(two).join(':')

/** Start, end and duration of a wiping: as recorded in the app and as measured. */
export function timesOf(world: World, wiping: Wiping) {
  const measures = measuresOf(world, wiping)
  const { started, finish } = wiping
  const ended = isDone(wiping, world.now()) ? finish : undefined
  return {
    leaderStartTime: writeTime(started),
    leaderEndTime: writeTime(ended),
    systemStartTime: isFrame(wiping) ? writeTime(stoppedAt(world, wiping)) : undefined,
    systemEndTime: measures && writeTime(ended),
    wipeCarTime: writeSeconds(ended && (measures?.total ?? (ended.getTime() - started!.getTime()) / 1000)),
  }
}

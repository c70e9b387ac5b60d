import { writeSeconds, writeTime } from '../../clock'
import type { World } from '../../world'
import { isDone, isFrame, type Wiping } from './wiping'

/**
 * Target times of a wiping in seconds: `front` for cleaning before the ends are joined, `join` for joining the ends,
 * `total` for the whole time in which the machine stands still.
 */
export const standards = { front: 50 * 60, join: 30 * 60, total: 120 * 60 }

/**
 * The time at which the machine stopped for its wiping, a little after the leader started the wiping in the app.
 * Undefined until then.
 */
export function stoppedAt(world: World, { id, started, finish }: Wiping) {
  if (!started) return undefined
  const stopped = new Date(Math.min(finish!.getTime(), started.getTime() + world.random(`stop ${id}`).whole(20, 240) * 1000))
  return stopped <= world.now() ? stopped : undefined
}

/** The times that a wiping took in seconds, as measured by sensors at the spindles. */
export interface Measures extends Record<keyof typeof standards, number> {
  /** Number of ends that weren't joined yet when the target time for joining them was over. */
  breaks: number
}

export function measuresOf(world: World, wiping: Wiping): Measures | undefined {
  if (!isFrame(wiping) || !isDone(wiping, world.now())) return undefined
  const chance = world.random(`measures ${wiping.id}`)
  const total = Math.round((wiping.finish!.getTime() - stoppedAt(world, wiping)!.getTime()) / 1000)
  const part = (share: number) => Math.round(total * (share + 0.08 * chance.next()))
  return { total, front: part(0.36), join: part(0.18), breaks: chance.chance(0.55) ? 0 : chance.whole(1, 9) }
}

/**
 * The start, the end and the duration of a wiping. `leader…` are the times recorded in the app, `system…` those that
 * the machine measured.
 */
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

import { addTime, MINUTE } from '../../clock'
import type { Random } from '../../random'
import { defineEntity, workedUntil, type World } from '../../world'
import type { Machine } from '../machines/machines'
import { workingMachines } from '../output/work'
import { factories, type Factory } from '../people/factories'
import { peopleWithRole, type Person } from '../people/people'
import { shiftAt, shiftOf, type Shift } from '../shifts/shifts'
import { isFinished, isStarted, type Change } from './change'

const framesOfTrack = 15

/** The number of the track from which a frame usually gets its roving. */
export const trackOf = ({ machineNo }: Machine) => Math.floor((Number(machineNo) - 1) / framesOfTrack) + 1

/** Roving changes that users took part in or recorded, keyed by id. All others are computed on demand. */
const changedByUsers = defineEntity(() => new Map<string, Change>())

/** Roving changes that users recorded without a prediction. */
const unpredictedChanges = (world: World) => [...changedByUsers(world).values()].filter(({ predicted }) => !predicted)

export const keep = (world: World, change: Change) => void changedByUsers(world).set(change.id, change)

/**
 * A recorded roving change from which the next changes of its frame are predicted. With `replacesPrediction`, it
 * takes the place of the change that was predicted for its shift.
 */
interface Restart { recorded: Change, shift: Shift, replacesPrediction: boolean }

const restarts = defineEntity(() => new Map<Machine, Restart[]>())

/** The last recorded change before a shift. The change in this shift is predicted from it. */
const restartBefore = (world: World, frame: Machine, { number }: Shift) =>
  restarts(world).get(frame)?.findLast(({ shift }) => shift.number < number)

const isReplaced = (world: World, frame: Machine, { number }: Shift) =>
  !!restarts(world).get(frame)?.some(({ shift, replacesPrediction }) => replacesPrediction && shift.number === number)

/**
 * Records a roving change that wasn't predicted. If it is the latest change of its frame, the next changes are
 * predicted from it.
 */
export function recordChange(world: World, change: Omit<Change, 'id' | 'predicted'> & { started: Date }) {
  const { frame, started } = change
  const recorded = { ...change, id: `9${String(unpredictedChanges(world).length + 1).padStart(8, '0')}` }
  const isLatest = recentChanges(world, frame, 3).every(other => !other.started || other.started < started)
  const shift = shiftAt(world, started)
  const replacesPrediction = !isStarted(changeIn(world, frame, shift))
  keep(world, recorded)
  if (isLatest)
    restarts(world).set(frame, [...restarts(world).get(frame) ?? [], { recorded, shift, replacesPrediction }])
}

/**
 * The id of a predicted change. It consists of the numbers of the shift, the mill and the frame, such as "40514",
 * "01" and "007".
 */
const idOf = (frame: Machine, { number }: Shift) =>
  `${number}${String(factories.indexOf(frame.factory)).padStart(2, '0')}${frame.machineNo.padStart(3, '0')}`

export const rovingChangers = (world: World, factory: Factory) => peopleWithRole(world, factory, 'XSHSG_USER')

/**
 * The time up to which the simulated people have started roving changes. At the end of a shift they have caught up, so
 * that the figures of a finished shift don't change any more.
 */
const startedUntil = (world: World) => Math.max(workedUntil(world).getTime(), shiftAt(world).start.getTime())

/** Milliseconds from the start of a roving change until its finish button is pressed. */
export const timeToFinish = (chance: Random) => chance.whole(20 * 60, 45 * 60) * 1000

/**
 * The roving change that a frame needs in a shift. It usually comes at about the same time of the shift, sometimes
 * much earlier or later.
 */
function changeIn(world: World, frame: Machine, shift: Shift): Change {
  const id = idOf(frame, shift)
  const known = changedByUsers(world).get(id)
  if (known) return known
  const chance = world.random(`roving ${id}`)
  const restart = restartBefore(world, frame, shift)
  const usual = restart
    ? Math.floor((restart.recorded.started!.getTime() - restart.shift.start.getTime()) / MINUTE)
    : world.random(`roving ${frame.machineId}`).whole(0, 719)
  const shifted = chance.chance(0.08) ? chance.whole(300, 560) * (usual < 360 ? 1 : -1) : chance.whole(-35, 35)
  const predicted = addTime(shift.start, Math.min(719, Math.max(0, usual + shifted)) * MINUTE)
  const ends = chance.whole(0, 14)
  const started = addTime(predicted, chance.whole(-10 * 60, 25 * 60) * 1000)
  const waiting = { id, frame, predicted, track: trackOf(frame), ends, members: [] }
  if (started.getTime() >= startedUntil(world) || isReplaced(world, frame, shift)) return waiting
  return {
    ...waiting,
    started,
    finish: addTime(started, timeToFinish(chance)),
    members: helpers(world, frame.factory, chance, started),
  }
}

function helpers(world: World, factory: Factory, chance: Random, started: Date) {
  const all = rovingChangers(world, factory)
  const first = chance.whole(0, all.length - 1)
  return Array.from({ length: chance.whole(1, 3) }, (_, place): { person: Person, at: Date } =>
    ({ person: all[(first + place * 3) % all.length]!, at: addTime(started, place * chance.whole(60, 400) * 1000) }))
}

const framesIn = (world: World, factory: Factory) => workingMachines(world, factory, 'WP_Spinning')

/** Whether a roving change is already predicted. That happens as soon as the previous change of the frame is finished. */
function isPredicted(world: World, { frame }: Change, shift: Shift) {
  if (isReplaced(world, frame, shift)) return false
  const before = shiftOf(world, shift.number - 1)
  const previous = isReplaced(world, frame, before) ? restartBefore(world, frame, shift)!.recorded : changeIn(world, frame, before)
  return isFinished(previous, world.now())
}

/** The roving changes of a mill in a shift: the predicted ones, and those that users recorded without a prediction. */
export const changesOf = (world: World, factory: Factory, shift: Shift): Change[] => [
  ...framesIn(world, factory).map(frame => changeIn(world, frame, shift)).filter(change => isPredicted(world, change, shift)),
  ...unpredictedChanges(world).filter(({ frame, started }) => frame.factory === factory && shiftAt(world, started).number === shift.number),
]

export const changeBy = (world: World, id: string): Change | undefined => {
  const known = changedByUsers(world).get(id)
  const [, number, place, machineNo] = /^(\d+)(\d\d)(\d{3})$/.exec(id) ?? []
  const factory = factories[Number(place)]
  if (known || !factory) return known
  const shift = shiftOf(world, Number(number))
  const frame = framesIn(world, factory).find(frame => frame.machineNo === String(Number(machineNo)))
  const change = frame && shift.start <= world.now() ? changeIn(world, frame, shift) : undefined
  return change && isPredicted(world, change, shift) ? change : undefined
}

/**
 * The roving changes that began on a frame in a shift. Some of them were predicted for the shift before or after, and
 * users can correct the start of a change to any earlier time.
 */
export const changesOn = (world: World, frame: Machine, shift: Shift): Change[] => [
  ...new Set([
    ...[-1, 0, 1].map(step => changeIn(world, frame, shiftOf(world, shift.number + step))),
    ...[...changedByUsers(world).values()].filter(change => change.frame === frame),
  ]),
].filter(({ started }) => started && started >= shift.start && started < shift.end)

/** The roving changes of a frame in its last shifts, and all those that were recorded without a prediction. */
const recentChanges = (world: World, frame: Machine, shifts: number): Change[] => [
  ...Array.from({ length: shifts }, (_, back) => changeIn(world, frame, shiftOf(world, shiftAt(world).number + 1 - back))),
  ...unpredictedChanges(world).filter(change => change.frame === frame),
]

/** The times at which the last roving changes of a frame were finished, latest first. */
export const latestFinishes = (world: World, frame: Machine, count: number): Date[] =>
  recentChanges(world, frame, count + 2)
    .filter(change => isFinished(change, world.now()))
    .map(({ finish }) => finish!)
    .sort((one, other) => other.getTime() - one.getTime())
    .slice(0, count)

import { HOUR, writeDay } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { holds, cutOffAt, type Stretch } from './stretches'
import { isAway, isOnLeave, leaveOn } from './leaves'
import { endOfWork, middleOf, type Shift, shiftAt, shiftsOfMonth } from './shifts'
import { turnOn } from './turns'

/** A day changed by a leader. */
interface ChangedDay {
  /** Undefined if the shift was removed before it began. */
  shift?: Shift
  /** When the person is at work: a shift can be assigned or removed while it runs. */
  worked: Stretch[]
  isTaken: boolean
  /** When the person was told of the shift. No punch is expected before this time. */
  given?: Date
  recorded: Date
}

/** All changes of a day, latest last. Earlier states are kept, since a change doesn't alter the past. */
const changes = defineEntity('roster changes', () => new Map<string, ChangedDay[]>())

function change(world: World, person: Person, day: string, changed: Omit<ChangedDay, 'recorded'>) {
  const entry = entryOf(person, day)
  changes(world).set(entry, [...changes(world).get(entry) ?? [], { ...changed, recorded: world.now() }])
}

const entryOf = ({ workCode }: Person, day: string) => `${workCode} ${day}`

const turnOf = (world: World, person: Person, day: string): Omit<ChangedDay, 'recorded'> => {
  const shift = turnOn(world, person, day)
  return { shift, worked: shift ? [{ from: shift.start, to: shift.end }] : [], isTaken: false }
}

const rosterOn = (world: World, person: Person, day: string, knownAt = world.now()) =>
  changes(world).get(entryOf(person, day))?.findLast(({ recorded }) => recorded <= knownAt) ?? turnOf(world, person, day)

/** The shift that a person works on a day, or worked in part: the regular turn, unless a leader changed it. */
export const shiftOn = (world: World, person: Person, day: string): Shift | undefined => rosterOn(world, person, day).shift

/** When a shift was assigned after its start or removed while it ran. Empty for whole shifts. */
export function changeDuring(world: World, person: Person, day: string): { given?: Date, taken?: Date } {
  const { given, isTaken, worked } = rosterOn(world, person, day)
  return { given, taken: isTaken ? worked.at(-1)?.to : undefined }
}

/** Whether a person is rostered for a shift, on leave or not. Day workers are rostered for both shifts of their day. */
export function isRostered(world: World, person: Person, shift: Shift) {
  const own = shiftOn(world, person, writeDay(shift.start))
  return own !== undefined && (!person.group || own.number === shift.number)
}

/** The times in a shift at which a person is rostered and not on leave. */
export function presenceIn(world: World, person: Person, shift: Shift, knownAt = world.now()): Stretch[] {
  const day = writeDay(shift.start)
  const { shift: own, worked } = rosterOn(world, person, day, knownAt)
  if (!own || (person.group && own.number !== shift.number)) return []
  const [first, second] = leaveOn(world, person, day, knownAt)
  if (first && second) return []
  if (!first && !second) return worked
  const middle = middleOf(shift)
  return worked.flatMap(({ from, to }) => {
    const part = first ? { from: from > middle ? from : middle, to } : { from, to: to < middle ? to : middle }
    return part.from < part.to ? [part] : []
  })
}

/**
 * Whether a person was at work at a time, as known in that hour. The work of simulated people is computed anew on
 * each request, so a later change of the roster must not give it to others.
 */
export function wasAtWork(world: World, person: Person, time: Date) {
  const knownAt = new Date(Math.floor(time.getTime() / HOUR) * HOUR)
  return presenceIn(world, person, shiftAt(world, time), knownAt).some(stretch => holds(stretch, time))
}

/** The part of a shift's working time that a person was rostered up to a time, from 0 to 1. */
export function workedPart(world: World, person: Person, shift: Shift, time: Date) {
  const end = endOfWork(shift)
  const worked = cutOffAt(rosterOn(world, person, writeDay(shift.start)).worked, time < end ? time : end)
  return worked.reduce((sum, { from, to }) => sum + to.getTime() - from.getTime(), 0) / (end.getTime() - shift.start.getTime())
}

/** Whether a person works in a shift or a part of it. People on leave don't. */
export const worksIn = (world: World, person: Person, shift: Shift) => presenceIn(world, person, shift).length > 0

/** Whether a person is on the running shift. Day workers count as on shift until the morning shift ends. */
export function isOnShift(world: World, person: Person) {
  const [shift, own] = [shiftAt(world), shiftAt(world, world.now(), person.post.shift)]
  return (!!person.group || shift.name === '早班') && worksIn(world, person, own)
}

/** The shift in which a person works at a time. */
export function ownShiftAt(world: World, person: Person, time: Date): Shift | undefined {
  const shift = shiftAt(world, time, person.post.shift)
  return isRostered(world, person, shift) ? shift : undefined
}

/** A person's shift on a day and its origin: 0 regular turn, 1 assigned, 2 removed, 3 on leave. Undefined on free days. */
export function dayOf(world: World, person: Person, day: string): { shift: Shift, flag: 0 | 1 | 2 | 3 } | undefined {
  const [{ shift, isTaken }, turn] = [rosterOn(world, person, day), turnOn(world, person, day)]
  const shown = shift ?? turn
  if (!shown) return undefined
  if (isTaken || !shift) return { shift: shown, flag: 2 }
  return { shift, flag: isAway(world, person, day) ? 3 : shift.number === turn?.number ? 0 : 1 }
}

const lateChanges = 4 * HOUR

/** Refuses changes of a shift more than four hours after its end. */
export function checkOpen(world: World, shift: Shift) {
  if (world.now().getTime() > endOfWork(shift).getTime() + lateChanges) refuse('该班次下班已超过4小时，不能再调整，请联系系统管理员')
}

/** Removes a shift. While it runs, the part already worked stays; after its end the whole record is removed. */
export function takeShift(world: World, person: Person, day: string) {
  const { shift, worked, isTaken, given } = rosterOn(world, person, day)
  if (!shift || isTaken) refuse(`${person.name}当天没有排班`)
  checkOpen(world, shift)
  if (isOnLeave(world, person, day)) refuse(`${person.name}当天请假，不能取消排班`)
  const now = world.now()
  const isRunning = shift.start < now && now < endOfWork(shift)
  const left = isRunning ? cutOffAt(worked, now) : []
  change(world, person, day, { shift: left.length ? shift : undefined, worked: left, isTaken: true, given })
}

/**
 * Refuses a shift if the person already has one on that day. Only a shift that was removed while it ran can be
 * assigned again.
 */
export function checkFree(world: World, person: Person, shift: Shift) {
  const day = writeDay(shift.start)
  if (Boolean(person.group) !== Boolean(shift.group)) refuse(`${person.name}不上${shift.name}`)
  const { shift: own, isTaken } = rosterOn(world, person, day)
  if (own && !(isTaken && own.number === shift.number)) refuse(`${person.name}当天已有排班`)
  if (day < person.hired) refuse(`${person.name}当天尚未入职`)
}

/** Assigns a shift from `from` on. After its end the whole shift is recorded as worked. */
export function giveShift(world: World, person: Person, shift: Shift, from = world.now()) {
  checkOpen(world, shift)
  checkFree(world, person, shift)
  const day = writeDay(shift.start)
  const isTurn = turnOn(world, person, day)?.number === shift.number
  if (world.now() <= shift.start && isTurn) return change(world, person, day, turnOf(world, person, day))
  const isRunning = shift.start < from && from < endOfWork(shift)
  const { worked, given } = rosterOn(world, person, day)
  const rest = { from: isRunning ? from : shift.start, to: shift.end }
  change(world, person, day, {
    shift,
    worked: isRunning ? [...cutOffAt(worked, from), rest] : [rest],
    isTaken: false,
    given: worked.length ? given : isRunning ? from : isTurn || world.now() <= shift.start ? undefined : world.now(),
  })
}

export const daysOfMonth = (yearMonth: string | undefined) =>
  Array.from({ length: shiftsOfMonth(yearMonth).length / 2 }, (_, place) => `${yearMonth}-${String(place + 1).padStart(2, '0')}`)

import { HOUR } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { isCorrected } from '../workflow/store'
import { generatePunches, habitOn } from './habits'
import { leavesIn } from './leaves'
import { endOfWork, type Shift, shiftAt, shiftRow, shiftsOfMonth, workHours } from './shifts'
import { cutOffAt, includesTime, lengthOf, type TimeSpan, withoutSpans } from './timeSpans'
import { turnOn } from './turns'

/** A person's plan for a day after a leader has changed it. */
interface ChangedDay {
  /** The new shift. Undefined if the leader removed the shift before it began. */
  shift?: Shift
  /**
   * The times at which the person works. They can be a part of the shift, since leaders can also assign and remove a
   * running shift.
   */
  worked: TimeSpan[]
  isRemoved: boolean
  /** The time at which a leader assigned the shift after its start. No punch is expected before this time. */
  assignedAt?: Date
  recorded: Date
}

/**
 * All changes that leaders made to a person's plan for a day, latest last. Earlier changes are kept, since they tell
 * what was known at an earlier time.
 */
const changesOf = defineEntity((_, _person: Person, _day: string): ChangedDay[] => [])

const change = (world: World, person: Person, day: string, changed: Omit<ChangedDay, 'recorded'>) =>
  void changesOf(world, person, day).push({ ...changed, recorded: world.now() })

const turnOf = (world: World, person: Person, day: string): Omit<ChangedDay, 'recorded'> => {
  const shift = turnOn(world, person, day)
  return { shift, worked: shift ? [{ from: shift.start, to: shift.end }] : [], isRemoved: false }
}

const rosterOn = (world: World, person: Person, day: string, knownAt = world.now()) =>
  changesOf(world, person, day).findLast(({ recorded }) => recorded <= knownAt) ?? turnOf(world, person, day)

/**
 * The shift that a person works on a day, at least in part. It is the regular one, unless a leader has changed it.
 * Undefined on free days.
 */
export const shiftOn = (world: World, person: Person, day: string): Shift | undefined => rosterOn(world, person, day).shift

/**
 * The time at which a leader assigned a shift after its start, and the time at which the person left before its end
 * because a leader removed the shift or a colleague took over. Both are undefined if the person works the whole shift.
 */
export function changeDuring(world: World, person: Person, shift: Shift): { assignedAt?: Date, leftAt?: Date } {
  const { assignedAt, worked } = rosterOn(world, person, shift.day)
  const end = worked.at(-1)?.to
  return { assignedAt, leftAt: end && end < endOfWork(shift) ? end : undefined }
}

/** Whether a person is planned for a shift, even if on leave. Day workers are planned for both shifts of their day. */
function isRostered(world: World, person: Person, shift: Shift) {
  const own = shiftOn(world, person, shift.day)
  return own !== undefined && (!person.group || own.number === shift.number)
}

/**
 * Whether a person never comes to a shift. This is known from its start. Leaders assign a running shift only to
 * people who are there. If all missing punches were corrected, the person was there after all.
 */
function isAbsent(world: World, person: Person, shift: Shift, knownAt: Date) {
  const { day } = shift
  if (shift.start > knownAt || habitOn(world, person, day) !== '旷工' || rosterOn(world, person, day, knownAt).assignedAt) return false
  return !generatePunches(world, person, shift).every(punch => isCorrected(world, person, day, punch, knownAt))
}

/**
 * The times in a shift at which a person is at work: planned, not on leave and not absent. Attendance, machines, output
 * and pay follow from them. A leave that was approved during the shift or after it doesn't change what was worked.
 */
export function presenceIn(world: World, person: Person, shift: Shift, knownAt = world.now()): TimeSpan[] {
  const { shift: own, worked } = rosterOn(world, person, shift.day, knownAt)
  if (!own || (person.group && own.number !== shift.number) || isAbsent(world, person, own, knownAt)) return []
  const leaves = leavesIn(world, person, own, knownAt)
  return withoutSpans(worked, leaves.map(({ from, to, approved }) => ({ from: from > approved ? from : approved, to })))
}

/** The times in a shift that approved leaves cover, without those at which the person was at work nevertheless. */
export const leaveIn = (world: World, person: Person, shift: Shift) =>
  withoutSpans(leavesIn(world, person, shift), presenceIn(world, person, shift))

/** Whether a person is on leave for a whole shift. */
export const isAway = (world: World, person: Person, shift: Shift) =>
  !withoutSpans([{ from: shift.start, to: shift.end }], leaveIn(world, person, shift)).length

/**
 * Whether a person was at work at a time, judged by what was known at the beginning of that hour. The work of the
 * simulated people is computed again for each request. Without this rule, a later change of the plan would give past
 * work to other people.
 */
export function wasAtWork(world: World, person: Person, time: Date) {
  const knownAt = new Date(Math.floor(time.getTime() / HOUR) * HOUR)
  return presenceIn(world, person, shiftAt(world, time), knownAt).some(span => includesTime(span, time))
}

/** The part of the working hours of a shift in which a person was at work up to a time, from 0 to 1. */
export function workedPart(world: World, person: Person, shift: Shift, until: Date) {
  const hours = workHours(shift)
  const missed = withoutSpans(hours, cutOffAt(presenceIn(world, person, shift), until))
  return 1 - lengthOf(missed) / lengthOf(hours)
}

/** Whether a person is planned for a shift or a part of it, and not on leave all the time. */
export const worksIn = (world: World, person: Person, shift: Shift) => isRostered(world, person, shift) && !isAway(world, person, shift)

/** Whether a person is planned to be at work at a time, even if on leave or absent. */
export const isExpectedAt = (world: World, person: Person, shift: Shift, time: Date) =>
  isRostered(world, person, shift) && rosterOn(world, person, shift.day).worked.some(span => includesTime(span, time))

/** Whether a person works in the running shift. Day workers do until the end of the morning shift. */
export function isOnShift(world: World, person: Person) {
  const [shift, own] = [shiftAt(world), shiftAt(world, world.now(), person.post.shift)]
  return (!!person.group || shift.name === '早班') && worksIn(world, person, own)
}

export function ownShiftAt(world: World, person: Person, time: Date): Shift | undefined {
  const shift = shiftAt(world, time, person.post.shift)
  return isRostered(world, person, shift) ? shift : undefined
}

/**
 * A person's shift on a day and its origin: 0 regular shift, 1 assigned by a leader, 2 removed by a leader, 3 on
 * leave. Undefined on free days.
 */
export function dayOf(world: World, person: Person, day: string): { shift: Shift, flag: 0 | 1 | 2 | 3 } | undefined {
  const [{ shift, isRemoved }, turn] = [rosterOn(world, person, day), turnOn(world, person, day)]
  const shown = shift ?? turn
  if (!shown) return undefined
  if (isRemoved || !shift) return { shift: shown, flag: 2 }
  return { shift, flag: isAway(world, person, shift) ? 3 : shift.number === turn?.number ? 0 : 1 }
}

const lateChanges = 4 * HOUR

/** Refuses to change a shift more than four hours after its end. */
export function checkOpen(world: World, shift: Shift) {
  if (world.now().getTime() > endOfWork(shift).getTime() + lateChanges) refuse('该班次下班已超过4小时，不能再调整，请联系系统管理员')
}

/**
 * Removes a person's shift on a day. If the shift is running, the part that was already worked stays. If it has
 * ended, nothing of it stays.
 */
export function removeShift(world: World, person: Person, day: string) {
  const { shift, isRemoved, assignedAt } = rosterOn(world, person, day)
  if (!shift || isRemoved) refuse(`${person.name}当天没有排班`)
  checkOpen(world, shift)
  if (isAway(world, person, shift)) refuse(`${person.name}当天请假，不能取消排班`)
  const now = world.now()
  const isRunning = shift.start < now && now < endOfWork(shift)
  const left = isRunning ? cutOffAt(presenceIn(world, person, shift), now) : []
  change(world, person, day, { shift: left.length ? shift : undefined, worked: left, isRemoved: true, assignedAt })
}

/** Ends a person's work in a shift early, since a colleague takes over. */
export function endShiftAt(world: World, person: Person, shift: Shift, time: Date) {
  const { day } = shift
  const { worked, assignedAt } = rosterOn(world, person, day)
  const left = cutOffAt(worked, time)
  change(world, person, day, { shift: left.length ? shift : undefined, worked: left, isRemoved: !left.length, assignedAt })
}

/**
 * Refuses to assign a shift to a person who already has one on that day. Only a shift that the person doesn't work to
 * its end can be assigned again.
 */
export function checkFree(world: World, person: Person, shift: Shift) {
  const { day } = shift
  if (Boolean(person.group) !== Boolean(shift.group)) refuse(`${person.name}不上${shift.name}`)
  const own = shiftOn(world, person, day)
  const isFree = !own || (own.number === shift.number && !leaveIn(world, person, own).length
    && !presenceIn(world, person, own).some(({ to }) => to >= endOfWork(own)))
  if (!isFree) refuse(`${person.name}当天已有排班`)
  if (day < person.hired) refuse(`${person.name}当天尚未入职`)
}

/**
 * Assigns a shift to a person. If the shift is running, the person works from `from` on. If it has ended, all of it
 * counts as worked.
 */
export function assignShift(world: World, person: Person, shift: Shift, from = world.now()) {
  checkOpen(world, shift)
  checkFree(world, person, shift)
  const { day } = shift
  const isTurn = turnOn(world, person, day)?.number === shift.number
  if (world.now() <= shift.start && isTurn) return change(world, person, day, turnOf(world, person, day))
  const isRunning = shift.start < from && from < endOfWork(shift)
  const { assignedAt } = rosterOn(world, person, day)
  const worked = cutOffAt(presenceIn(world, person, shift), from)
  const rest = { from: isRunning ? from : shift.start, to: shift.end }
  change(world, person, day, {
    shift,
    worked: isRunning ? [...worked, rest] : [rest],
    isRemoved: false,
    assignedAt: worked.length ? assignedAt : isRunning ? from : isTurn || world.now() <= shift.start ? undefined : world.now(),
  })
}

/** The response fields for the shifts that a person works in a month. */
export const shiftRowsIn = (world: World, person: Person, yearMonth: string | undefined) => daysOfMonth(yearMonth).flatMap(day => {
  const shift = shiftOn(world, person, day)
  return shift && !isAway(world, person, shift) ? [shiftRow({ ...shift, end: endOfWork(shift) })] : []
})

export const daysOfMonth = (yearMonth: string | undefined) =>
  Array.from({ length: shiftsOfMonth(yearMonth).length / 2 }, (_, place) => `${yearMonth}-${String(place + 1).padStart(2, '0')}`)

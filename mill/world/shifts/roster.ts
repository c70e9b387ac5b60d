import { HOUR } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { isCorrected } from '../workflow/store'
import { generatePunches, habitOn } from './habits'
import { leavesIn } from './leaves'
import { endOfWork, type Shift, shiftAt, shiftRow, shiftsOfMonth, workHours } from './shifts'
import { changeAt, cutOffAt, duringSpans, includesTime, lastEnd, lengthOf, type TimeSpan, withoutSpans } from './timeSpans'
import { turnOn } from './turns'

/** A person's plan for a day, as leaders have made it. Leaves and absences are laid over it only when it is read. */
interface Plan {
  /** The shift of that day, also if a leader has removed it. Undefined on free days. */
  shift?: Shift
  /** The planned times. They can be a part of the shift, since leaders can also assign and remove a running shift. */
  hours: TimeSpan[]
  isRemoved: boolean
  /** The time at which a leader assigned the shift after its start. No punch is expected before this time. */
  assignedAt?: Date
  /** The plan before a leader removed the shift after its end. It counts again if the leader gives the shift back. */
  before?: Plan
}

/**
 * All changes that leaders made to a person's plan for a day, latest last. Earlier changes are kept, since they tell
 * what was known at an earlier time.
 */
const changesOf = defineEntity((_, _person: Person, _day: string): { plan: Plan, recorded: Date }[] => [])

const change = (world: World, person: Person, day: string, plan: Plan) =>
  void changesOf(world, person, day).push({ plan, recorded: world.now() })

const turnOf = (world: World, person: Person, day: string): Plan => {
  const shift = turnOn(world, person, day)
  return { shift, hours: shift ? [{ from: shift.start, to: shift.end }] : [], isRemoved: false }
}

const planOn = (world: World, person: Person, day: string, knownAt = world.now()): Plan =>
  changesOf(world, person, day).findLast(({ recorded }) => recorded <= knownAt)?.plan ?? turnOf(world, person, day)

/**
 * The shift that a person works on a day, at least in part. It is the regular one, unless a leader has changed it.
 * Undefined on free days. A leave counts even if a leader has already given the whole shift to somebody else.
 */
export function shiftOn(world: World, person: Person, day: string): Shift | undefined {
  const { shift, hours } = planOn(world, person, day)
  return shift && (hours.length || leavesIn(world, person, shift).length) ? shift : undefined
}

/** Whether a leave takes a person's shift of a day. It doesn't on free days and if a leader has removed the shift. */
export function costsLeave(world: World, person: Person, day: string) {
  const { shift, hours, isRemoved } = planOn(world, person, day)
  return shift !== undefined && (hours.length > 0 || !isRemoved)
}

/**
 * The time at which a leader assigned a shift after its start, and the time at which the person left before its end
 * because a leader removed the shift or a colleague took over. Both are undefined if the person works the whole shift.
 */
export function changeDuring(world: World, person: Person, shift: Shift): { assignedAt?: Date, leftAt?: Date } {
  const { assignedAt, hours } = planOn(world, person, shift.day)
  const end = hours.at(-1)?.to ?? shift.start
  return { assignedAt, leftAt: end < endOfWork(shift) ? end : undefined }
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
  if (shift.start > knownAt || habitOn(world, person, day) !== '旷工' || planOn(world, person, day, knownAt).assignedAt) return false
  return !generatePunches(world, person, shift).every(punch => isCorrected(world, person, day, punch, knownAt))
}

/** A person's plan for a shift. Undefined if it is for another shift of that day. Day workers have one for both shifts. */
function planIn(world: World, person: Person, shift: Shift, knownAt = world.now()) {
  const { shift: own, hours } = planOn(world, person, shift.day, knownAt)
  return own && (!person.group || own.number === shift.number) ? { own, hours } : undefined
}

/** The planned times of a person in a shift. Leaves and absences aren't considered. */
const plannedHours = (world: World, person: Person, shift: Shift): TimeSpan[] => planIn(world, person, shift)?.hours ?? []

/** The times in a shift that approved leaves cover, from their approval on. A late approval doesn't change what was worked. */
const leavesSinceApproval = (world: World, person: Person, shift: Shift, knownAt = world.now()): TimeSpan[] =>
  leavesIn(world, person, shift, knownAt)
    .map(({ from, to, approved }) => ({ from: from > approved ? from : approved, to }))
    .filter(({ from, to }) => from < to && from < endOfWork(shift))

/**
 * The times in a shift at which a person is at work: planned, not on leave and not absent. Attendance, machines, output
 * and pay follow from them.
 */
export function presenceIn(world: World, person: Person, shift: Shift, knownAt = world.now()): TimeSpan[] {
  const plan = planIn(world, person, shift, knownAt)
  if (!plan || isAbsent(world, person, plan.own, knownAt)) return []
  return withoutSpans(plan.hours, leavesSinceApproval(world, person, plan.own, knownAt))
}

/** The time at which a person stops working within a span of a shift, which a leave can end early. */
export function endOfStay(world: World, person: Person, shift: Shift, span: TimeSpan): Date {
  const stay = duringSpans(presenceIn(world, person, shift), [span])
  return stay.length ? lastEnd(stay) : span.from
}

/** The times at which a person was at work until now, and the planned ones from now on. */
export const workedOrPlanned = (world: World, person: Person, shift: Shift): TimeSpan[] =>
  changeAt(world.now(), presenceIn(world, person, shift), plannedHours(world, person, shift))

/** The times in a shift that approved leaves cover, without those at which the person was at work nevertheless. */
export const leaveIn = (world: World, person: Person, shift: Shift) =>
  withoutSpans(leavesIn(world, person, shift), presenceIn(world, person, shift))

/** The time in a shift at which a person returns from a leave. */
export const returnFromLeave = (world: World, person: Person, shift: Shift): Date | undefined =>
  leavesSinceApproval(world, person, shift).map(({ to }) => to)
    .find(time => presenceIn(world, person, shift).some(span => includesTime(span, time)))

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
export const worksIn = (world: World, person: Person, shift: Shift) =>
  plannedHours(world, person, shift).length > 0 && !isAway(world, person, shift)

/** The times in a shift at which colleagues stand in for a person who isn't there: the planned ones, and those of leaves. */
export function expectedHours(world: World, person: Person, shift: Shift): TimeSpan[] {
  const plan = planIn(world, person, shift)
  return plan ? [...plan.hours, ...leavesSinceApproval(world, person, plan.own)] : []
}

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
  const [{ hours, isRemoved }, own, turn] = [planOn(world, person, day), shiftOn(world, person, day), turnOn(world, person, day)]
  const shift = own ?? turn
  if (!shift) return undefined
  if (own && isAway(world, person, own)) return { shift, flag: 3 }
  if (isRemoved || !hours.length) return { shift, flag: 2 }
  return { shift, flag: shift.number === turn?.number ? 0 : 1 }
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
  const plan = planOn(world, person, day)
  const { shift, hours, isRemoved, assignedAt } = plan
  if (!shift || isRemoved || !hours.length) refuse(`${person.name}当天没有排班`)
  checkOpen(world, shift)
  if (isAway(world, person, shift)) refuse(`${person.name}当天请假，不能取消排班`)
  const hasEnded = world.now() >= endOfWork(shift)
  change(world, person, day, {
    shift, hours: hasEnded ? [] : cutOffAt(hours, world.now()), isRemoved: true, assignedAt, before: hasEnded ? plan : undefined,
  })
}

/** Ends a person's work in a shift early, since a colleague takes over. */
export function endShiftAt(world: World, person: Person, shift: Shift, time: Date) {
  const plan = planOn(world, person, shift.day)
  change(world, person, shift.day, { ...plan, hours: cutOffAt(plan.hours, time) })
}

/** Refuses people who can't work in a shift because of their post, another shift on that day or their first day. */
function checkSuits(world: World, person: Person, shift: Shift) {
  const { shift: own, hours } = planOn(world, person, shift.day)
  if (Boolean(person.group) !== Boolean(shift.group)) refuse(`${person.name}不上${shift.name}`)
  if (hours.length && own!.number !== shift.number) refuse(`${person.name}当天已有排班`)
  if (shift.day < person.hired) refuse(`${person.name}当天尚未入职`)
}

/** Refuses people who can't work in a shift during all of a span of time. */
export function checkCanWork(world: World, person: Person, shift: Shift, span: TimeSpan) {
  checkSuits(world, person, shift)
  if (duringSpans([span], leavesSinceApproval(world, person, shift)).length) refuse(`${person.name}当天请假`)
}

/** Gives back a shift that a leader removed after its end, so that the plan before counts again. */
export function giveBack(world: World, person: Person, shift: Shift): boolean {
  const { before } = planOn(world, person, shift.day)
  if (before?.shift !== shift) return false
  change(world, person, shift.day, before)
  return true
}

/** Plans a person for a shift from a time to its end, unless that is planned already. */
export function joinShift(world: World, person: Person, shift: Shift, from: Date) {
  const { hours, assignedAt } = planOn(world, person, shift.day)
  const rest = { from, to: shift.end }
  const hasCome = !isAbsent(world, person, shift, world.now())
  if (hasCome && !withoutSpans([rest], hours).length) return
  const worked = hasCome ? cutOffAt(hours, from) : []
  const joined = world.now() > shift.start ? from : undefined
  change(world, person, shift.day, { shift, hours: [...worked, rest], isRemoved: false, assignedAt: worked.length ? assignedAt : joined })
}

/**
 * Assigns a shift to a person. If the shift is running, the person works from now on. If it has ended, all of it counts
 * as worked.
 */
export function assignShift(world: World, person: Person, shift: Shift) {
  checkOpen(world, shift)
  const now = world.now()
  const from = shift.start < now && now < endOfWork(shift) ? now : shift.start
  const { shift: own, hours } = planOn(world, person, shift.day)
  if (own?.number === shift.number && hours.some(({ to }) => to >= endOfWork(shift))) refuse(`${person.name}当天已有排班`)
  checkSuits(world, person, shift)
  if (!withoutSpans([{ from, to: shift.end }], leavesSinceApproval(world, person, shift)).length) refuse(`${person.name}当天请假`)
  if (!giveBack(world, person, shift)) joinShift(world, person, shift, from)
}

/** The response fields for the shifts that a person works in a month. */
export const shiftRowsIn = (world: World, person: Person, yearMonth: string | undefined) => daysOfMonth(yearMonth).flatMap(day => {
  const shift = shiftOn(world, person, day)
  return shift && worksIn(world, person, shift) ? [shiftRow({ ...shift, end: endOfWork(shift) })] : []
})

export const daysOfMonth = (yearMonth: string | undefined) =>
  Array.from({ length: shiftsOfMonth(yearMonth).length / 2 }, (_, place) => `${yearMonth}-${String(place + 1).padStart(2, '0')}`)

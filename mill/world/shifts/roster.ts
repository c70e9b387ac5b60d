import { HOUR, writeDay } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { isAway, isOnLeave } from './leaves'
import { endOfWork, type Shift, shiftAt, shiftsOfMonth } from './shifts'
import { turnOn } from './turns'

/** What leaders have changed of somebody's days: a shift that he was given, or none where they took his own. */
const changes = defineEntity('roster changes', () => new Map<string, Shift | undefined>())

const entryOf = ({ workCode }: Person, day: string) => `${workCode} ${day}`

/** On which shift a person works on a day: his turn, unless leaders have changed it. */
export function shiftOn(world: World, person: Person, day: string): Shift | undefined {
  const entry = entryOf(person, day)
  return changes(world).has(entry) ? changes(world).get(entry) : turnOn(world, person, day)
}

/** Whether somebody works in a shift; day people do so in both of their day. */
export function worksIn(world: World, person: Person, shift: Shift) {
  const own = shiftOn(world, person, writeDay(shift.start))
  return own !== undefined && (!person.group || own.number === shift.number)
}

/** The shift in which a person works at a moment. */
export function ownShiftAt(world: World, person: Person, time: Date): Shift | undefined {
  const shift = shiftAt(world, time, person.post.shift)
  return worksIn(world, person, shift) ? shift : undefined
}

/** How a day came to be: 0 his turn, 1 given, 2 taken away, 3 on leave; nothing on a free day. */
export function dayOf(world: World, person: Person, day: string): { shift: Shift, flag: 0 | 1 | 2 | 3 } | undefined {
  const [shift, turn] = [shiftOn(world, person, day), turnOn(world, person, day)]
  if (!shift) return turn && { shift: turn, flag: 2 }
  return { shift, flag: isAway(world, person, day) ? 3 : shift.number === turn?.number ? 0 : 1 }
}

const lateChanges = 4 * HOUR

/** Leaders may put a shift right until some hours after it. */
export function checkOpen(world: World, shift: Shift) {
  if (world.now().getTime() > endOfWork(shift).getTime() + lateChanges) refuse('该班次下班已超过4小时，不能再调整，请联系系统管理员')
}

export function takeShift(world: World, person: Person, day: string) {
  const shift = shiftOn(world, person, day) ?? refuse(`${person.name}当天没有排班`)
  checkOpen(world, shift)
  if (isOnLeave(world, person, day)) refuse(`${person.name}当天请假，不能取消排班`)
  setShift(world, person, day, undefined)
  return shift
}

export function setShift(world: World, person: Person, day: string, shift: Shift | undefined) {
  if (shift?.number === turnOn(world, person, day)?.number) changes(world).delete(entryOf(person, day))
  else changes(world).set(entryOf(person, day), shift)
}

export const daysOfMonth = (yearMonth: string | undefined) =>
  Array.from({ length: shiftsOfMonth(yearMonth).length / 2 }, (_, place) => `${yearMonth}-${String(place + 1).padStart(2, '0')}`)

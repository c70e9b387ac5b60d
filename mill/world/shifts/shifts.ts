import { addTime, DAY, HOUR, readTime, writeDay, writeTime } from '../../clock'
import { refuse, type SignedInCall } from '../../endpoints'
import { range } from '../../lists'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import type { TimeSpan } from './timeSpans'

/** A shift of half a day for the shift groups, or the whole day of a day worker. */
export interface Shift {
  /** A running number. Each day has two: an even one for the morning shift and an odd one for the evening shift. */
  number: number
  start: Date
  end: Date
  /** The day on which the shift begins, such as "2025-06-18". */
  day: string
  name: string
  /** The group that works in the shift, 甲, 乙 or 丙. Empty for day workers. */
  group: string
}

type Kind = Person['post']['shift']

// Returns the number of the shift that runs at a time. Shifts begin at 10:00 and 22:00.
const numberAt = (time: Date) => {
  const since10 = addTime(time, -10 * HOUR)
  const day = Date.UTC(since10.getFullYear(), since10.getMonth(), since10.getDate()) / DAY
  return day * 2 + (since10.getHours() < 12 ? 0 : 1)
}
const startOf = (number: number) => {
  const day = new Date(Math.floor(number / 2) * DAY)
  return new Date(day.getUTCFullYear(), day.getUTCMonth(), day.getUTCDate(), number % 2 ? 22 : 10)
}

/**
 * The group that works in a shift. The three groups take turns. 甲, the group of the demo accounts, works when the
 * simulation begins.
 */
const groupOn = (world: World, number: number) => ['甲', '乙', '丙'].at((number - numberAt(world.began)) % 3)!

const createShift = (number: number, end: number, name: string, group: string): Shift =>
  ({ number, start: startOf(number), end: startOf(end), day: writeDay(startOf(number)), name, group })

const groupShift = defineEntity((world, number: number) =>
  createShift(number, number + 1, number % 2 ? '晚班' : '早班', groupOn(world, number)))
const dayShift = defineEntity((_, number: number) => createShift(number, number + 2, '白班', ''))

/** The shift with a number. The same shift is always the same object. */
export const shiftOf = (world: World, number: number, kind: Kind = 'groups'): Shift =>
  kind === 'day' ? dayShift(world, number - number % 2) : groupShift(world, number)

export const shiftAt = (world: World, time = world.now(), kind: Kind = 'groups') => shiftOf(world, numberAt(time), kind)

/** The shifts of the last `days` days, newest first. The running shift is the first one. */
export function recentShifts(world: World, days: number, kind: Kind = 'groups'): Shift[] {
  const newest = numberAt(world.now())
  const step = kind === 'day' ? 2 : 1
  return Array.from({ length: days * 2 / step }, (_, back) => shiftOf(world, newest - back * step, kind))
}

/** The numbers of the two shifts that begin on a day. */
export function shiftsOfDay(day: string): number[] {
  const first = numberAt(addTime(readTime(day.slice(0, 10)), 10 * HOUR))
  return [first, first + 1]
}

/** The time at which a day of work begins. */
export const startOfDay = (day: string) => startOf(shiftsOfDay(day)[0]!)

/** The numbers of all shifts in a month. A shift belongs to the month in which it begins. */
export function shiftsOfMonth(yearMonth: string | undefined): number[] {
  if (!yearMonth || !/^\d{4}-(0[1-9]|1[0-2])$/.test(yearMonth)) refuse('月份无效')
  const [year, month] = yearMonth.split('-').map(Number) as [number, number]
  const firstOf = (month: number) => numberAt(new Date(year, month - 1, 1, 10))
  return range(firstOf(month), firstOf(month + 1) - 1)
}

/** The shift that runs at the requested time. The name of this parameter differs between endpoints. */
export const requestedShift = ({ world, query: { workStartTime, shiftStartTime, planStartTimeX } }: Pick<SignedInCall, 'world' | 'query'>) =>
  shiftAt(world, readTime(workStartTime ?? shiftStartTime ?? planStartTimeX))

/**
 * Roles of day workers whose pages show single shifts. For all other day workers, the requested time stands for their
 * whole day.
 */
const rolesWithHalfDays = ['YQZ_USER', 'YYCZ_USER', 'SCZG_USER', 'XSGDZ_USER']

export const requestedShiftOrDay = ({ world, user: { post }, query: { workStartTime } }: SignedInCall) =>
  shiftAt(world, workStartTime ? readTime(workStartTime) : world.now(), rolesWithHalfDays.includes(post.roleCode) ? 'groups' : post.shift)

/**
 * A key that identifies a shift. The shifts of day workers end in "d", since they have the same numbers as the
 * morning shifts.
 */
export const keyOf = ({ number, group }: Shift) => group ? String(number) : `${number}d`

export const shiftByKey = (world: World, key: string) => shiftOf(world, parseInt(key), key.endsWith('d') ? 'day' : 'groups')

/** The shifts of a day: 早班 and 晚班 for the shift groups, or 白班 for day workers. */
export const shiftsOn = (world: World, day: string, kind: Kind = 'groups'): Shift[] =>
  kind === 'day' ? [shiftOf(world, shiftsOfDay(day)[0]!, 'day')] : shiftsOfDay(day).map(number => shiftOf(world, number))

/** Finds a shift of a day by its own name or by the name of its group. */
export const shiftNamed = (world: World, day: string | undefined, name: unknown): Shift =>
  offeredOn(world, day).find(shift => shift.name === name || groupName(shift) === name) ?? refuse('请选择班次')

/** All shifts of a day: those of the shift groups, then that of the day workers. */
export const offeredOn = (world: World, day = ''): Shift[] => [...shiftsOn(world, day), ...shiftsOn(world, day, 'day')]

/** The name of the group that works in a shift. Day workers count as a group with the name 常白. */
export const groupName = ({ group }: Shift) => group || '常白'

/** The time at which people go home after a shift. Day workers go home long before their shift of 24 hours ends. */
export const endOfWork = ({ start, end, group }: Shift) => group ? end : addTime(start, dayHours.go * HOUR)

/** Times at which day workers come and go, in hours after 10:00. */
export const dayHours = { come: 0, toLunch: 4, fromLunch: 5.5, go: 9.5 }

/** The end of the first half of a shift. For day workers it is the beginning of their lunch break. */
export const middleOf = ({ start, end, group }: Shift) =>
  new Date(group ? (start.getTime() + end.getTime()) / 2 : start.getTime() + dayHours.toLunch * HOUR)

/** The working hours of a shift. Day workers have a lunch break. */
export function workHours({ start, end, group }: Shift): TimeSpan[] {
  if (group) return [{ from: start, to: end }]
  const at = (hours: number) => addTime(start, hours * HOUR)
  return [{ from: at(dayHours.come), to: at(dayHours.toLunch) }, { from: at(dayHours.fromLunch), to: at(dayHours.go) }]
}

export const shiftRow = ({ start, end, day, name, group }: Shift) => ({
  planStartTime: day,
  planStartTimeX: writeTime(start),
  planEndTimeX: writeTime(end),
  shiftCodeName: name,
  shiftType: group ? 2 : 1,
  timeSpan: group ? '12:00:00' : '24:00:00',
  shiftGroupCode: group,
})

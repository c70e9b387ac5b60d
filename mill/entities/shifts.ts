import { HOUR, readTime, writeDay, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import type { Person } from './people'

/** A stretch of work: half a day for the groups, a whole one for day people. */
export interface Shift {
  /** Shifts are counted through: two a day, the even ones in the morning. */
  number: number
  start: Date
  end: Date
  name: string
  /** The group on duty, 甲, 乙 or 丙; none for day people. */
  group: string
}

type Kind = Person['post']['shift']

// Shifts begin at 10:00 and 22:00.
const numberAt = (time: Date) => {
  const since10 = new Date(time.getTime() - 10 * HOUR)
  const day = Date.UTC(since10.getFullYear(), since10.getMonth(), since10.getDate()) / (24 * HOUR)
  return day * 2 + (since10.getHours() < 12 ? 0 : 1)
}
const startOf = (number: number) => {
  const day = new Date(Math.floor(number / 2) * 24 * HOUR)
  return new Date(day.getUTCFullYear(), day.getUTCMonth(), day.getUTCDate(), number % 2 ? 22 : 10)
}

/** The groups take turns. 甲, the group of the demo accounts, is on duty when the world begins. */
const groupOn = (world: World, number: number) => ['甲', '乙', '丙'].at((number - numberAt(world.began)) % 3)!

export function shiftOf(world: World, number: number, kind: Kind = 'groups'): Shift {
  if (kind === 'day') {
    const morning = number - (number % 2)
    return { number: morning, start: startOf(morning), end: startOf(morning + 2), name: '白班', group: '' }
  }
  return { number, start: startOf(number), end: startOf(number + 1), name: number % 2 ? '晚班' : '早班', group: groupOn(world, number) }
}

/** The shift that holds a moment; what happens belongs to the shift in which it began. */
export const shiftAt = (world: World, time = world.now(), kind: Kind = 'groups') => shiftOf(world, numberAt(time), kind)

/** The shifts of the last days, newest first, the one running now included. */
export function recentShifts(world: World, days: number, kind: Kind = 'groups'): Shift[] {
  const newest = numberAt(world.now())
  const step = kind === 'day' ? 2 : 1
  return Array.from({ length: days * 2 / step }, (_, back) => shiftOf(world, newest - back * step, kind))
}

/** The numbers of the two shifts that begin on a day. */
export function shiftsOfDay(day: string): number[] {
  const first = numberAt(new Date(readTime(day.slice(0, 10)).getTime() + 10 * HOUR))
  return [first, first + 1]
}

/** The numbers of a month's shifts; each belongs to the month in which it begins. */
export function shiftsOfMonth(yearMonth: string | undefined): number[] {
  if (!yearMonth || !/^\d{4}-(0[1-9]|1[0-2])$/.test(yearMonth)) refuse('月份无效')
  const [year, month] = yearMonth.split('-').map(Number) as [number, number]
  const firstOf = (month: number) => numberAt(new Date(year, month - 1, 1, 10))
  const first = firstOf(month)
  return Array.from({ length: firstOf(month + 1) - first }, (_, later) => first + later)
}

const shiftRow = ({ start, end, name, group }: Shift) => ({
  planStartTime: writeDay(start),
  planStartTimeX: writeTime(start),
  planEndTimeX: writeTime(end),
  shiftCodeName: name,
  shiftType: group ? 2 : 1,
  timeSpan: group ? '12:00:00' : '24:00:00',
  shiftGroupCode: group,
})

export default endpoints({
  'GET mesmultidata/ZelShiftSchedule/hisToTodaylist': ({ world, user }) =>
    recentShifts(world, 30, user.post.shift).map(shiftRow),

  'GET mesmultidata/ZelShiftSchedule/currentMonthPastList': ({ world, user }) =>
    recentShifts(world, 31, user.post.shift).map(shiftRow)
      .filter(shift => shift.planStartTime.startsWith(writeDay(world.now()).slice(0, 7))),
})

import { addTime, DAY, HOUR, writeDay } from '../../clock'
import { defineEntity, type World } from '../../world'
import { isDemoAccount, type Person } from '../people/people'
import { dayHours, shiftAt, type Shift } from './shifts'

/** A person's attendance on a day: works normally, comes late, leaves early, is absent, forgets a punch, or is on leave. */
type Habit = '正常' | '迟到' | '早退' | '旷工' | '未打卡' | '请假'

/** Number of days before and after the start of the simulation for which requests are generated. */
export const requestDays = { back: 25, ahead: 5 }

export const firstDayOfRequests = defineEntity(({ began }) => writeDay(addTime(began, -requestDays.back * DAY)))

/** Two demo accounts have a wrong punch when the simulation begins, so that there is something to correct. */
const habitsOfDemoAccounts: Record<string, Habit> = { xskcg: '未打卡', xsdcg: '迟到' }

export function habitOn(world: World, person: Person, day: string): Habit {
  // Demo accounts are late, absent or on leave more often, so that their lists aren't empty.
  const draw = world.random(`day ${person.workCode} ${day}`).next() * (isDemoAccount(person) ? 0.6 : 1)
  const habit = draw < 0.03 ? '迟到' : draw < 0.045 ? '早退' : draw < 0.065 ? '请假' : draw < 0.072 ? '旷工' : draw < 0.087 ? '未打卡' : '正常'
  if (isDemoAccount(person) && day === shiftAt(world, world.began, person.post.shift).day) return habitsOfDemoAccounts[person.username] ?? '正常'
  return habit === '请假' && day > writeDay(addTime(world.began, requestDays.ahead * DAY)) ? '正常' : habit
}

/** A punch: a terminal registers that a person comes or goes. */
export interface Punch {
  /**
   * The half of the shift, 0 or 1. People in shift groups come in the first half and go in the second. Day workers
   * come and go in each half.
   */
  half: 0 | 1
  way: 'in' | 'out'
  due: Date
  /** The time of the punch. Undefined if the punch is missing. */
  at?: Date
  state: string
}

const plan = (shift: Shift): Pick<Punch, 'half' | 'way' | 'due'>[] => {
  const later = (hours: number) => addTime(shift.start, hours * HOUR)
  return shift.group
    ? [{ half: 0, way: 'in', due: shift.start }, { half: 1, way: 'out', due: shift.end }]
    : [
      { half: 0, way: 'in', due: later(dayHours.come) }, { half: 0, way: 'out', due: later(dayHours.toLunch) },
      { half: 1, way: 'in', due: later(dayHours.fromLunch) }, { half: 1, way: 'out', due: later(dayHours.go) },
    ]
}

/** Generates a person's punches in a shift. Leaves and corrections aren't considered yet. */
export function generatePunches(world: World, person: Person, shift: Shift): Punch[] {
  const { day } = shift
  const habit = habitOn(world, person, day)
  const chance = world.random(`punches ${person.workCode} ${day}`)
  const due = plan(shift)
  const forgotten = isDemoAccount(person) ? 0 : chance.whole(0, due.length - 1)
  return due.map((punch, place): Punch => {
    const seconds = chance.whole(2 * 60, 25 * 60)
    // People who come late have a wrong first punch, and people who leave early a wrong last one.
    const isWrong = place === { 迟到: 0, 早退: due.length - 1, 未打卡: forgotten }[habit as '迟到']
    if (habit === '旷工' || (isWrong && habit === '未打卡')) return { ...punch, state: habit }
    const isLate = (punch.way === 'in') === isWrong
    return { ...punch, at: addTime(punch.due, (isLate ? 1 : -1) * seconds * 1000), state: isWrong ? habit : '正常' }
  })
}

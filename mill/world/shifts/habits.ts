import { HOUR, writeDay } from '../../clock'
import type { World } from '../../world'
import { isKnown, type Person } from '../people/people'
import { dayHours, shiftAt, type Shift } from './shifts'

/** How people keep their days when nobody tells them otherwise. */
type Habit = '正常' | '迟到' | '早退' | '旷工' | '未打卡' | '请假'

/** So far back people have asked for what they missed, and so far ahead for their leaves, when the world begins. */
export const asked = { back: 25, ahead: 5 }

const daysFromStart = ({ began }: World, days: number) => writeDay(new Date(began.getTime() + days * 24 * HOUR))
export const firstDayAsked = (world: World) => daysFromStart(world, -asked.back)

/** What two of the accounts to try the app have to put right when the world begins. */
const toPutRight: Record<string, Habit> = { xskcg: '未打卡', xsdcg: '迟到' }

export function habitOn(world: World, person: Person, day: string): Habit {
  // Who tries the app finds more in his lists.
  const draw = world.random(`day ${person.workCode} ${day}`).next() * (isKnown(person) ? 0.6 : 1)
  const habit = draw < 0.03 ? '迟到' : draw < 0.045 ? '早退' : draw < 0.065 ? '请假' : draw < 0.072 ? '旷工' : draw < 0.087 ? '未打卡' : '正常'
  if (isKnown(person) && day === writeDay(shiftAt(world, world.began, person.post.shift).start)) return toPutRight[person.username] ?? '正常'
  return habit === '请假' && day > daysFromStart(world, asked.ahead) ? '正常' : habit
}

/** One clocking in or out. */
export interface Punch {
  /** 0 and 1 for the halves of a day; shift workers come in the first and go in the second. */
  half: 0 | 1
  way: 'in' | 'out'
  due: Date
  /** When it was done, if it was. */
  at?: Date
  state: string
}

const plan = (shift: Shift): Pick<Punch, 'half' | 'way' | 'due'>[] => {
  const later = (hours: number) => new Date(shift.start.getTime() + hours * HOUR)
  return shift.group
    ? [{ half: 0, way: 'in', due: shift.start }, { half: 1, way: 'out', due: shift.end }]
    : [
      { half: 0, way: 'in', due: later(dayHours.come) }, { half: 0, way: 'out', due: later(dayHours.toLunch) },
      { half: 1, way: 'in', due: later(dayHours.fromLunch) }, { half: 1, way: 'out', due: later(dayHours.go) },
    ]
}

/** The punches of a shift as a person makes them, leaves and corrections aside. */
export function drawnPunches(world: World, person: Person, shift: Shift): Punch[] {
  const day = writeDay(shift.start)
  const habit = habitOn(world, person, day)
  const chance = world.random(`punches ${person.workCode} ${day}`)
  const due = plan(shift)
  const forgotten = isKnown(person) ? 0 : chance.whole(0, due.length - 1)
  return due.map((punch, place): Punch => {
    const seconds = chance.whole(2 * 60, 25 * 60)
    // Who comes late does so first, who leaves early last.
    const isWrong = place === { 迟到: 0, 早退: due.length - 1, 未打卡: forgotten }[habit as '迟到']
    if (habit === '旷工' || (isWrong && habit === '未打卡')) return { ...punch, state: habit }
    const isLate = (punch.way === 'in') === isWrong
    return { ...punch, at: new Date(punch.due.getTime() + (isLate ? 1 : -1) * seconds * 1000), state: isWrong ? habit : '正常' }
  })
}

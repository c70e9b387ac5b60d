import { HOUR, writeDay, writeTime } from '../../clock'
import type { World } from '../../world'
import type { Person } from '../people/people'
import { punchesOf } from '../shifts/attendance'
import { firstDayAsked, type Punch } from '../shifts/habits'
import { shiftOn } from '../shifts/roster'
import type { Shift } from '../shifts/shifts'
import { isAgreed } from './request'
import { requestsOf } from './store'

/** The states of a punch that can be put right, as their dictionary numbers them. */
const wrong = ['迟到', '早退', '未打卡', '旷工']
export const isWrong = ({ state }: Punch) => wrong.includes(state)

/** Names a punch among all of a person. */
export const nameOf = (day: string, { half, way }: Pick<Punch, 'half' | 'way'>) => `${day} ${half} ${way}`

/** What was forgotten long ago has been put right: nobody lets his pay go. */
export const isCorrected = (world: World, person: Person, day: string, punch: Punch) => day < firstDayAsked(world)
  ? punch.state === '未打卡'
  : requestsOf(world, person, 'P002').some(request => request.about === nameOf(day, punch) && isAgreed(request))

/** A wrong punch as the phone offers it. For day people the mode tells the half of the day, for the others the way. */
export const punchRow = (shift: Shift, punch: Punch) => {
  const checkType = punch.way === 'in' ? 1 : 2
  return {
    planStartTime: writeTime(shift.start),
    shiftName: shift.name,
    shiftType: shift.group ? 2 : 1,
    workMode: String(shift.group ? checkType : punch.half + 1),
    checkType,
    checkTime: punch.at ? writeTime(punch.at) : '',
    type: String(wrong.indexOf(punch.state) + 1),
  }
}

/** The wrong punches of the shifts that began today or yesterday, with the names under which corrections know them. */
export function wrongPunches(world: World, person: Person) {
  const days = [0, 1].map(back => writeDay(new Date(world.now().getTime() - back * 24 * HOUR)))
  return days.flatMap(day => {
    const shift = shiftOn(world, person, day)
    return shift ? punchesOf(world, person, shift, day).filter(isWrong).map(punch => ({ name: nameOf(day, punch), shift, punch })) : []
  })
}

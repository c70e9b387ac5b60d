import { HOUR, writeDay, writeTime } from '../clock'
import { endpoints } from '../endpoints'
import type { World } from '../world'
import { punchesOf } from './attendance'
import { firstDayAsked, type Punch } from './habits'
import type { Person } from './people'
import { shiftOn } from './roster'
import type { Shift } from './shifts'
import { isAgreed, Status, statusOf } from './workflow/request'
import { requestsOf } from './workflow/store'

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

type PunchRow = ReturnType<typeof punchRow>

/** The punch that a form names. */
export function punchNamed({ planStartTime, shiftType, workMode, checkType }: Partial<PunchRow>) {
  const half = Number(shiftType) === 1 ? Number(workMode) - 1 : Number(checkType) - 1
  return nameOf(String(planStartTime).slice(0, 10), { half: half as 0 | 1, way: Number(checkType) === 1 ? 'in' : 'out' })
}

const isWaiting = (world: World, person: Person, name: string) =>
  requestsOf(world, person, 'P002').some(request => request.about === name && statusOf(request) === Status.inApproval)

/** The wrong punches of the shifts that began today or yesterday, with the names under which corrections know them. */
export function wrongPunches(world: World, person: Person) {
  const days = [0, 1].map(back => writeDay(new Date(world.now().getTime() - back * 24 * HOUR)))
  return days.flatMap(day => {
    const shift = shiftOn(world, person, day)
    return shift ? punchesOf(world, person, shift, day).filter(isWrong).map(punch => ({ name: nameOf(day, punch), shift, punch })) : []
  })
}

export default endpoints({
  'GET mesmultidata/attendance/recent/abnormal': ({ world, user }) => wrongPunches(world, user).map(({ name, shift, punch }) =>
    ({ ...punchRow(shift, punch), hasAppClockIn: isWaiting(world, user, name) })),
})

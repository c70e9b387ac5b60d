import { writeTime } from '../../clock'
import type { Punch } from './habits'
import type { Shift } from './shifts'

/** The states of a punch that can be put right, as their dictionary numbers them. */
const wrong = ['迟到', '早退', '未打卡', '旷工']
export const isWrong = ({ state }: Punch) => wrong.includes(state)

/** Names a punch among all of a person. */
export const nameOf = (day: string, { half, way }: Pick<Punch, 'half' | 'way'>) => `${day} ${half} ${way}`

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

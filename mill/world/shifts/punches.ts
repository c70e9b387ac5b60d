import { writeTime } from '../../clock'
import type { Punch } from './habits'
import type { Shift } from './shifts'

/** States that can be corrected, in the order of their dictionary numbers. */
const wrong = ['迟到', '早退', '未打卡', '旷工']
export const isWrong = ({ state }: Punch) => wrong.includes(state)

/** Identifies a punch among those of a person. */
export const nameOf = (day: string, { half, way }: Pick<Punch, 'half' | 'way'>) => `${day} ${half} ${way}`

/** A wrong punch as phones read it. `workMode` is the half of the day for day workers, else in or out. */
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

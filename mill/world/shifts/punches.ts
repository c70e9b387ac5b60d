import { writeTime } from '../../clock'
import type { Punch } from './habits'
import type { Shift } from './shifts'

/**
 * States of a punch that a request can correct, in the order of the dictionary `CARD_BUSI_STATUS`: late, left early,
 * missing punch, absent.
 */
const wrong = ['迟到', '早退', '未打卡', '旷工']
export const isWrong = ({ state }: Punch) => wrong.includes(state)

/** Identifies a punch among all punches of a person. */
export const nameOf = (day: string, { half, way }: Pick<Punch, 'half' | 'way'>) => `${day} ${half} ${way}`

/**
 * The response fields for a wrong punch. For day workers `workMode` is the half of the day, for other people it
 * equals `checkType`.
 */
export const punchRow = (shift: Shift, punch: Punch) => {
  const checkType = punch.way === 'in' ? 1 : 2
  return {
    planStartTime: writeTime(shift.start),
    shiftName: shift.name,
    shiftType: shift.group ? 2 : 1,
    workMode: String(shift.group ? checkType : punch.half + 1),
    checkType,
    checkTime: punch.at ? writeTime(punch.at) : null,
    type: String(wrong.indexOf(punch.state) + 1),
  }
}

import { normalizeShiftName, shiftInWords } from '@/core'
import { dateText, phrase } from '@/texts'
import { textOf, toMachines, type Fields, type TendedMachine } from './machine'

/** The shift of a report. */
export interface ReportedShift {
  shiftStartTime: string
  shiftDate: string
  shiftName: string
}

export interface ErrorReport extends ReportedShift {
  /** The machines that were assigned, and those that were really tended. */
  assigned: TendedMachine[]
  tended: TendedMachine[]
}

/** The back end keeps both lists of a report in one. This type tells their machines apart. */
export const MachineType = { assigned: 2, tended: 3 } as const

export function toErrorReport(fields: Fields, detail: readonly Fields[]): ErrorReport {
  const machines = (type: number) => toMachines(detail.filter(machine => Number(machine.type) === type))
  return {
    shiftStartTime: textOf(fields.shiftStartTime),
    shiftDate: textOf(fields.shiftDate),
    shiftName: textOf(fields.shiftName),
    assigned: machines(MachineType.assigned),
    tended: machines(MachineType.tended),
  }
}

function dayOf({ shiftDate, shiftStartTime }: ReportedShift) {
  const [, month, day] = /^\d{4}-(\d{1,2})-(\d{1,2})/.exec(shiftDate || shiftStartTime) ?? []
  return month && day ? dateText({ month: Number(month), day: Number(day) }) : ''
}

/** Names the shift briefly: "12月5日 早". */
export const shiftTitle = (shift: ReportedShift) => `${dayOf(shift)} ${normalizeShiftName(shift.shiftName)}`.trim() || '--'

/** Names the shift in full: "12月5日早班". */
export const shiftName = (shift: ReportedShift) => phrase(dayOf(shift), shiftInWords(shift.shiftName)).trim() || '--'

import { normalizeShiftName, shiftInWords } from '@/core'
import { dateText, phrase } from '@/texts'
import { textOf, toMachines, type Fields, type TendedMachine } from './machine'

/** The shift that a report is about. */
export interface ReportedShift {
  shiftStartTime: string
  shiftDate: string
  shiftName: string
}

export interface ErrorReport extends ReportedShift {
  /** `assigned` are the machines that the user should have tended, `tended` those that the user really tended. */
  assigned: TendedMachine[]
  tended: TendedMachine[]
}

/** Tells apart the machines in a stored report, whose list holds both the assigned and the tended ones. */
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

import {
  alsoNamed, dateOnly, filledText, listOf, normalizeShiftName, number, orElse, processNames, record, shiftInWords, text, textOrEmpty, time,
  type ProcessCode,
  type Read,
  type SessionInfo,
} from '@/core'
import { nameMachines, shortProcessName } from '@/kit'
import { formOf, readFields, readList } from '@/shared/approval'
import { asSent, dateText, field, phrase, t } from '@/texts'

export type Fields = Record<string, unknown>

const readMachine = record({
  machineNo: alsoNamed(textOrEmpty, 'machineNum'),
  machineNum: alsoNamed(textOrEmpty, 'machineNo'),
  /** The id or, if the back end leaves it out, the code or the number */
  machineId: alsoNamed(text, 'machineCode', 'machineNo', 'machineNum'),
  hasId: (_, { machineId }) => !!text(machineId),
  machineCode: alsoNamed(text, 'machineId'),
  machineName: alsoNamed(textOrEmpty, 'machineNo', 'machineNum'),
  processName: alsoNamed(textOrEmpty, 'workProcedureCode', 'workProcedureName'),
  shiftId: filledText,
  /** The user's share of the machine. 1 is the whole machine. */
  proportion: alsoNamed(number, 'applyProportion'),
  /** One of `MachineType`, in stored reports. */
  type: number,
})

/** Reads a list of machines. Leaves out those that nothing identifies, and with `type` those of another type. */
export const toMachines = (list: unknown, type?: number) => (listOf(readMachine)(list) ?? [])
  .filter(machine => type === undefined || machine.type === type)
  .map(machine => ({ ...machine, key: machine.machineId || machine.machineName, shiftId: machine.shiftId || undefined }))
  .filter(({ key }) => key)

/** A machine that the user tends. Lists and stored reports have different names for its fields. */
export type TendedMachine = ReturnType<typeof toMachines>[number]

/**
 * A short label for a machine: its number, with a letter if several machines have the same number, such as "12预",
 * "12末" or "5B".
 */
export function machineTag({ machineNum, machineName, processName }: TendedMachine) {
  const tag = machineNum || /\d+/.exec(machineName)?.[0] || machineName
  if (!tag) return ''
  if (/WP_PreDraw|预并/.test(processName + machineName)) return tag + asSent('预')
  if (/WP_EndDraw|末并/.test(processName + machineName)) return tag + asSent('末')
  const unit = /^WP_B[LP]$|清花|抓棉/.test(processName) && machineName.split('号')[1]?.trim()[0]
  return tag + (unit || '')
}

export const shareOf = ({ proportion }: TendedMachine) => proportion ?? 1

/**
 * Adds the machines of an earlier report, since the user may no longer tend them. For machines in both lists, the
 * values of the report count.
 */
export function mergeMachines(machines: readonly TendedMachine[], earlier: readonly TendedMachine[] = []) {
  const reported = new Map(earlier.map(machine => [machine.key, machine]))
  const known = new Set(machines.map(({ key }) => key))
  return [...machines.map(machine => ({ ...machine, ...reported.get(machine.key) })), ...earlier.filter(({ key }) => !known.has(key))]
}

/** Reads the shift that a report is about. */
const readReportedShift = record({ shiftStartTime: orElse(time, ''), shiftDate: orElse(dateOnly, ''), shiftName: textOrEmpty })
export type ReportedShift = Read<typeof readReportedShift>

export interface ErrorReport extends ReportedShift {
  /** `assigned` are the machines that the user should have tended, `tended` those that the user really tended. */
  assigned: TendedMachine[]
  tended: TendedMachine[]
}

/** Tells apart the machines in a stored report, whose list holds both the assigned and the tended ones. */
export const MachineType = { assigned: 2, tended: 3 } as const

export function toErrorReport(fields: Fields, detail: readonly Fields[]): ErrorReport {
  const { shiftStartTime, shiftDate, shiftName } = readReportedShift(fields)!
  return {
    shiftStartTime, shiftDate, shiftName,
    assigned: toMachines(detail, MachineType.assigned),
    tended: toMachines(detail, MachineType.tended),
  }
}

const processOf = ({ processName }: TendedMachine) => processNames[processName as ProcessCode] ?? shortProcessName(processName)

/** The values by which a machine is recognised in another list, best first. Some back ends leave out its id in one of the lists. */
const marksOf = (machine: TendedMachine) =>
  [machine.key, machine.machineCode, machineTag(machine) && `${processOf(machine)} ${machineTag(machine)}`]
const isSameMachine = (one: TendedMachine, other: TendedMachine) =>
  marksOf(one).some((mark, place) => !!mark && mark === marksOf(other)[place])

/** Returns the machine with its id and code, which another list may have. */
export function completeId(machine: TendedMachine, others: readonly TendedMachine[]): TendedMachine {
  const known = machine.hasId ? undefined : others.find(other => other.hasId && isSameMachine(machine, other))
  return known ? { ...machine, machineId: known.machineId, machineCode: known.machineCode } : machine
}

const toNamed = (machine: TendedMachine) =>
  ({ machineNo: machine.machineNum, machineName: machine.machineName, workProcedureName: processOf(machine) })

/** Names the assigned machines that no longer count for the worker if the report is approved: "不再计产量的机台：1–6、8". */
export function tellGivenUp({ assigned, tended }: Pick<ErrorReport, 'assigned' | 'tended'>) {
  const givenUp = assigned.filter(machine => !tended.some(other => isSameMachine(machine, other)))
  return givenUp.length ? field(t('tending_error.givenUp'), nameMachines(givenUp.map(toNamed))) : ''
}

function dayOf({ shiftDate, shiftStartTime }: ReportedShift) {
  const [, month, day] = /^\d{4}-(\d{1,2})-(\d{1,2})/.exec(shiftDate || shiftStartTime) ?? []
  return month && day ? dateText({ month: Number(month), day: Number(day) }) : ''
}

/** Names the shift briefly: "12月5日 早". */
export const shiftTitle = (shift: ReportedShift) => `${dayOf(shift)} ${normalizeShiftName(shift.shiftName)}`.trim() || '--'

/** Names the shift in full: "12月5日早班". */
export const shiftName = (shift: ReportedShift) => phrase(dayOf(shift), shiftInWords(shift.shiftName)).trim() || '--'

const ownerFields = [
  'jobNumber', 'staffCode', 'workCode', 'userId', 'staffId', 'creator', 'createBy', 'createUser', 'applyUser', 'submitter',
  'creatorJobNumber', 'createJobNumber', 'createUserJobNumber', 'applyJobNumber', 'submitterJobNumber',
]

/**
 * Whether the user has sent a report. Reports name their sender in different fields. Reports without a sender count
 * as the user's own.
 */
export function isOwn(record: Fields, { syncJobNumber, userId, username }: Pick<SessionInfo, 'syncJobNumber' | 'userId' | 'username'>) {
  const form = formOf(record)
  const applicants = [record.root, form.root].map(root => readList(root)[0] ?? readFields(root))
  const owners = [...ownerFields.map(name => record[name]), ...applicants.flatMap(({ workCode, userId, id }) => [workCode, userId, id])]
    .map(text).filter(owner => !!owner)
  return !owners.length || [syncJobNumber, userId, username].some(own => owners.includes(own))
}

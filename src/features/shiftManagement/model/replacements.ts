import {
  dateOnly, flag, formatDateTime, formatMachineNumbers, number, record, text, textOrEmpty, time, withReceived, type Read,
} from '@/core'
import { field, inOneLine, t } from '@/texts'
import { allocationFields } from './allocation'
import { hasLeft, stateOfShift } from './times'

/** A person who is at machines in a shift, with all of these machines. */
export const readPostedPerson = withReceived(record({
  ...allocationFields,
  jobNumber: textOrEmpty,
  userName: textOrEmpty,
  machineNoList: text,
  machineCodeList: text,
  machineNameList: text,
  /** The ids of the person's bindings to machines, joined by commas. */
  itemIds: text,
  jobCatelog: text,
  /** Whether the person has replaced somebody, or was replaced, in this shift. */
  hasSwap: flag,
}))
export type PostedPerson = Read<typeof readPostedPerson>

/** Whether a person has left the machines of the running shift. In a past shift, the leader can still change all times. */
export const isGone = (person: PostedPerson) => hasLeft(person) && stateOfShift(person) === 'running'

/** Tells that a person has left the machines meanwhile. `present` is undefined if a colleague has removed the person. */
export const tellLeaving = (before: PostedPerson, present: PostedPerson | undefined) =>
  !present || isGone(present) ? t('staffing.hasLeft', { name: before.userName }) : undefined

/** Describes how colleagues have changed the machines and the times of a person. */
export function tellPosting(before: PostedPerson, present: PostedPerson | undefined): string {
  if (!present) return ''
  const describe = ({ machineNoList, actualEndTime, shiftEndTime }: PostedPerson) => [
    field(t('staffing.machinesOf'), formatMachineNumbers(machineNoList)),
    field(t('staffing.until'), formatDateTime(actualEndTime || shiftEndTime, 'MM-dd HH:mm')),
  ]
  const changes = describe(present).filter(line => !describe(before).includes(line))
  return changes.length ? field(present.userName, inOneLine(...changes)) : ''
}

/** A replacement: during a shift, one person takes over the machines of another. */
export const readReplacement = record({
  id: text,
  createTime: time,
  recordDate: dateOnly,
  process: text,
  shift: text,
  employeeName: text,
  onDutyStartTime: time,
  onDutyEndTime: time,
  onPostCoefficient: text,
  replacementEmployeeName: text,
  replacementStartTime: time,
  replacementEndTime: time,
  machineCount: number,
  machineNumberList: text,
})
type Replacement = Read<typeof readReplacement>

/** The number of machines that a replacement is about. Some back ends send the number, others only a list of machines. */
export const machinesOf = ({ machineCount, machineNumberList }: Replacement): number | undefined =>
  (machineCount ?? machineNumberList?.split(/[;,]/).filter(machine => machine.trim()).length) || undefined

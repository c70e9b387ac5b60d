import { idAsSent, number, orElse, record, text, time, withReceived, type Id, type Read } from '@/core'
import { field, listText, t } from '@/texts'
import { clockOf, type OfferedShift } from './days'
import type { StaffMember } from './people'
import { leavesEarly, timeAsSent, timesOf, timesOfNewcomer, writeLike } from './times'

const readRow = record({
  machineId: orElse(idAsSent, ''),
  machineNo: text,
  machineName: text,
  machineCode: text,
  jobNumber: text,
  userName: text,
  /** The id of the binding between the person and the machine. */
  itemId: idAsSent,
  mainId: idAsSent,
  dataType: number,
  appWorkProceduresRemark: text,
  shiftStartTime: time,
  shiftEndTime: time,
  actualStartTime: time,
  actualEndTime: time,
  /**
   * The person's share of the machine, the time at the machine, and its share of the shift. Requests send them back as
   * they came. For a person at several machines, they can be lists.
   */
  machineProportion: idAsSent,
  timeSpan: idAsSent,
  timeProportion: idAsSent,
  shiftCodeName: text,
  jobTypeName: text,
  shiftGroupsName: text,
})
export const allocationFields = readRow.fields

/** A person at a machine in a shift. Without a person, the machine is free. */
export const readAllocationRow = withReceived(readRow)
type AllocationRow = Read<typeof readAllocationRow>

export interface AllocationMachine {
  machineId: Id
  name: string
  number: string
  /** The people at the machine, or a single row without a person. */
  staff: readonly AllocationRow[]
  first: AllocationRow
}

export function toMachines(rows: readonly AllocationRow[]): AllocationMachine[] {
  const machines = new Map<Id, AllocationRow[]>()
  for (const row of rows) machines.set(row.machineId, [...machines.get(row.machineId) ?? [], row])
  return [...machines].map(([machineId, own]) => {
    const [first] = own as [AllocationRow]
    return {
      machineId,
      name: first.machineName || first.machineNo || '',
      number: first.machineNo ?? '',
      staff: own.filter(({ jobNumber, userName }) => jobNumber || userName),
      first,
    }
  })
}

const peopleOf = ({ staff }: AllocationMachine) => staff.map(({ jobNumber }) => jobNumber).sort().join()

/** The people at some machines, and at all machines on the page. They tell at which other machines a person works already. */
export interface Staffing {
  machines: readonly AllocationMachine[]
  all: readonly AllocationMachine[]
  /** The work numbers of people whose shift was cancelled after the user saw them at a machine. */
  cancelled?: readonly string[]
}

/** Describes the people at a machine, with their shares and the time at which they leave early: "王强 0.7、李明 0.3". */
const describePeople = ({ staff }: AllocationMachine) => listText(staff.map(row => [
  row.userName,
  staff.length > 1 && toShare(row.machineProportion),
  leavesEarly(row) && `(${field(t('staffing.until'), clockOf(row.actualEndTime))})`,
].filter(Boolean).join(' ')).sort()) || t('staffing.nobody')

/** Describes the machines whose people, shares or planned replacements differ from those that the user saw. */
export const tellStaffing = (before: Staffing, present: Staffing): string => present.machines
  .filter(machine => before.machines.some(seen => seen.machineId === machine.machineId
    && (peopleOf(seen) !== peopleOf(machine) || describePeople(seen) !== describePeople(machine))))
  .map(machine => field(machine.name, describePeople(machine)))
  .join('\n')

/** Returns the people who no longer work at any machine. */
export function findUnposted(before: Staffing, present: Staffing, people: readonly StaffMember[]) {
  const isPosted = ({ all }: Staffing, { workCode }: StaffMember) =>
    all.some(({ staff }) => staff.some(({ jobNumber }) => jobNumber === workCode))
  return people.filter(person => isPosted(before, person) && !isPosted(present, person))
}

/**
 * Describes the people who no longer work at any machine. If a colleague has cancelled their shift, they get it back
 * with the machine.
 */
export const tellUnposted = (before: Staffing, present: Staffing, people: readonly StaffMember[]): string =>
  findUnposted(before, present, people)
    .map(({ name, workCode }) => field(name, t(present.cancelled?.includes(workCode) ? 'staffing.getsShiftBack' : 'staffing.atNoMachine')))
    .join('\n')

/**
 * Returns the machines whose people differ from those of an earlier shift. Machines that had nobody in the earlier
 * shift are left out.
 */
export function differingMachines(rows: readonly AllocationRow[], before: readonly AllocationRow[]): AllocationMachine[] {
  const earlier = new Map(toMachines(before).map(machine => [machine.machineId, peopleOf(machine)]))
  return toMachines(rows).filter(machine => earlier.get(machine.machineId) && earlier.get(machine.machineId) !== peopleOf(machine))
}

interface Allocation extends Staffing {
  /** `chosen` are the people that the user has selected, `staff` all people that can be selected. */
  chosen: readonly StaffMember[]
  staff: readonly StaffMember[]
  /** The share of each person, keyed by work number. If missing, the shares don't change. */
  shares?: Readonly<Record<string, string>>
  shift: Pick<OfferedShift, 'shiftCodeName' | 'shiftGroupsName'>
  jobCatelog: string
}

/** Returns the rows to send, which replace the people at the machines by the selected ones. */
export function allocationRows({ machines, all, chosen, staff, shares, shift, jobCatelog }: Allocation) {
  const bindingOf = (jobNumber: string, { staff }: AllocationMachine) => staff.find(row => row.jobNumber === jobNumber)
  /** The people who lose the machine to a new person, or if nobody does, those who share it with the new person. */
  function colleaguesAt({ staff }: AllocationMachine) {
    const replaced = staff.filter(({ jobNumber }) => !chosen.some(({ workCode }) => workCode === jobNumber))
    return replaced.length ? replaced : staff
  }

  function row(machine: AllocationMachine, jobNumber: string, isAdded: boolean) {
    const own = bindingOf(jobNumber, machine)
    const source = own ?? machine.first
    const times = { shiftStartTime: source.shiftStartTime ?? '', shiftEndTime: source.shiftEndTime ?? '' }
    // The list of staff may have changed since the leader chose somebody from it.
    const person = [...chosen, ...staff].find(({ workCode }) => workCode === jobNumber)
    const mainId = isAdded ? all.flatMap(other => bindingOf(jobNumber, other) ?? [])[0]?.mainId : source.mainId
    return {
      machineId: machine.machineId,
      machineNo: source.machineNo ?? '',
      machineCode: source.machineCode ?? '',
      machineName: source.machineName ?? '',
      appWorkProceduresRemark: source.appWorkProceduresRemark ?? '',
      machineProportion: isAdded && shares ? shares[jobNumber] ?? '1' : source.machineProportion ?? '',
      mainId: mainId ?? '',
      shiftStartTime: timeAsSent(source, 'shiftStartTime') || writeLike(source, times.shiftStartTime),
      shiftEndTime: timeAsSent(source, 'shiftEndTime') || writeLike(source, times.shiftEndTime),
      ...own ? timesOf(own) : timesOfNewcomer(source, times, colleaguesAt(machine)),
      shiftCodeName: source.shiftCodeName || shift.shiftCodeName || '',
      jobCatelog,
      jobTypeName: person?.jobTypeName || source.jobTypeName || '',
      itemId: isAdded ? '' : source.itemId ?? '',
      jobNumber,
      userName: person?.name || source.userName || '',
      shiftGroupsName: source.shiftGroupsName || shift.shiftGroupsName || '',
      dataType: source.dataType ?? 0,
      isDelete: isAdded ? '0' : '1',
      isAdd: isAdded ? '1' : '0',
    }
  }
  return [
    ...machines.flatMap(machine =>
      [...new Set(machine.staff.map(({ jobNumber }) => jobNumber))].flatMap(code => (code ? [row(machine, code, false)] : [])),
    ),
    ...machines.flatMap(machine => chosen.map(({ workCode }) => row(machine, workCode, true))),
  ]
}

/** The smallest share of a machine is 0.1, so up to ten people can share it. */
export const mostPeople = 10

/** Rounds a share of a machine to tenths, from 0.1 to 1. */
export function toShare(value: unknown): number {
  const share = parseFloat(String(value))
  return Math.round(Math.min(1, Math.max(0.1, Number.isNaN(share) ? 1 : share)) * 10) / 10
}

/** The share that each person gets at first when several people share a machine. */
export const firstShare = (people: number) => people === 1 ? 1 : people === 2 ? 0.5 : 0.1

export const isWhole = (shares: readonly number[]) => shares.reduce((sum, share) => sum + Math.round(share * 10), 0) === 10

/** Changes the share of the person at `place`. If two people share the machine, the other person gets the rest. */
export function withShare(shares: readonly number[], place: number, share: number): number[] {
  if (shares.length !== 2) return shares.map((old, other) => other === place ? toShare(share) : old)
  const own = Math.min(0.9, toShare(share))
  return shares.map((_, other) => other === place ? own : toShare(1 - own))
}

/** Whether exactly the selected people are at the machine, with the shares given. */
export const isStaffedWith = ({ staff }: AllocationMachine, chosen: readonly StaffMember[], shares?: Readonly<Record<string, string>>) =>
  staff.length === chosen.length && chosen.every(({ workCode }) =>
    staff.some(row => row.jobNumber === workCode && (!shares || toShare(row.machineProportion) === Number(shares[workCode]))))

/** The machines that several people share, with these people. */
export interface SharedMachines {
  process?: string
  shiftGroupName?: string
  machineList?: readonly { machineId: Id, machineNo?: string, machineName?: string }[]
  staffList?: readonly { jobNumber?: string, name?: string, jobTypeName?: string, coefficient?: unknown }[]
}

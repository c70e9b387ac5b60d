import { formatDateTime, number, record, text, textOrEmpty, type Read } from '@/core'
import { now } from '@/platform'
import type { OfferedShift } from './days'
import type { StaffMember } from './people'

/** A person at a machine, or a machine without a person. */
export const readAllocationRow = record({
  machineId: textOrEmpty,
  machineNo: text,
  machineName: text,
  machineCode: text,
  jobNumber: text,
  userName: text,
  /** Identifies the binding of the person to the machine. */
  itemId: text,
  mainId: text,
  dataType: number,
  machineProportion: number,
  appWorkProceduresRemark: text,
  shiftStartTime: text,
  shiftEndTime: text,
  actualStartTime: text,
  actualEndTime: text,
  timeSpan: text,
  timeProportion: text,
  shiftCodeName: text,
  jobTypeName: text,
  shiftGroupsName: text,
})
export type AllocationRow = Read<typeof readAllocationRow>

/** Whether a person is at the machine for only a part of the shift. */
export const isPart = ({ shiftStartTime, shiftEndTime, actualStartTime, actualEndTime }: AllocationRow) =>
  (actualStartTime || shiftStartTime) !== shiftStartTime || (!!actualEndTime && !!shiftEndTime && actualEndTime < shiftEndTime)

/** Whether a person has left the machines before the end of the shift. A replacement planned for later doesn't count yet. */
export const hasLeft = (row: AllocationRow, time = now()) => isPart(row) && !!row.actualEndTime && row.actualEndTime <= written(time)
  && row.actualEndTime < (row.shiftEndTime ?? '')

const written = (time: Date) => formatDateTime(time, 'yyyy-MM-dd HH:mm:ss')

type Times = Pick<AllocationRow, 'shiftStartTime' | 'shiftEndTime'>

/** Whether a shift lies ahead, runs, or is over: changes count from its start, from now, or for all of it. */
export function stateOfShift({ shiftStartTime, shiftEndTime }: Times, time = now()): 'ahead' | 'running' | 'over' {
  if (!shiftStartTime || written(time) <= shiftStartTime) return 'ahead'
  return shiftEndTime && shiftEndTime <= written(time) ? 'over' : 'running'
}

/** The time from which a newly allocated person works at a machine: now, or the start of a coming shift. */
const startsAt = (times: Times) => stateOfShift(times) === 'running' ? written(now()) : times.shiftStartTime ?? ''

export interface AllocationMachine {
  machineId: string
  /** Identifies the machine within its shift, so that a tick doesn't carry over to another shift. */
  key: string
  name: string
  number: string
  /** The people at the machine. */
  staff: readonly AllocationRow[]
  first: AllocationRow
}

export function toMachines(rows: readonly AllocationRow[], shift: string): AllocationMachine[] {
  const machines = new Map<string, AllocationRow[]>()
  for (const row of rows) machines.set(row.machineId, [...machines.get(row.machineId) ?? [], row])
  return [...machines].map(([machineId, own]) => {
    const [first] = own as [AllocationRow]
    return {
      machineId,
      key: `${shift} ${machineId}`,
      name: first.machineName || first.machineNo || '',
      number: first.machineNo ?? '',
      staff: own.filter(({ jobNumber, userName }) => jobNumber || userName),
      first,
    }
  })
}

const peopleOf = ({ staff }: AllocationMachine) => staff.map(({ jobNumber }) => jobNumber).sort().join()

/** The present machines whose people aren't those that the user saw. */
export const changedMachines = (seen: readonly AllocationMachine[], present: readonly AllocationMachine[]) =>
  present.filter(machine => seen.some(other => other.machineId === machine.machineId && peopleOf(other) !== peopleOf(machine)))

/** The machines that have other people than in an earlier shift, of those that had any. */
export function differingMachines(rows: readonly AllocationRow[], before: readonly AllocationRow[]): AllocationMachine[] {
  const earlier = new Map(toMachines(before, '').map(machine => [machine.machineId, peopleOf(machine)]))
  return toMachines(rows, '').filter(machine => earlier.get(machine.machineId) && earlier.get(machine.machineId) !== peopleOf(machine))
}

interface Allocation {
  machines: readonly AllocationMachine[]
  /** All visible machines, since a person may be at others already. */
  all: readonly AllocationMachine[]
  /** The selected people, and all who can be selected. */
  chosen: readonly StaffMember[]
  staff: readonly StaffMember[]
  /** The shares by work number. If missing, the shares of the back end stay. */
  shares?: Readonly<Record<string, string>>
  shift: OfferedShift
  jobCatelog: string
}

/** Replaces the people at the machines by the selected ones. */
export function allocationRows({ machines, all, chosen, staff, shares, shift, jobCatelog }: Allocation) {
  const bindingOf = (jobNumber: string, { staff }: AllocationMachine) => staff.find(row => row.jobNumber === jobNumber)

  function row(machine: AllocationMachine, jobNumber: string, isAdded: boolean) {
    const own = bindingOf(jobNumber, machine)
    const source = own ?? machine.first
    const times = {
      shiftStartTime: source.shiftStartTime || shift.planStartTimeX || '',
      shiftEndTime: source.shiftEndTime || shift.planEndTimeX || '',
    }
    const person = staff.find(({ workCode }) => workCode === jobNumber)
    const mainId = isAdded ? all.flatMap(other => bindingOf(jobNumber, other) ?? [])[0]?.mainId : source.mainId
    return {
      machineId: machine.machineId,
      machineNo: source.machineNo ?? '',
      machineCode: source.machineCode ?? '',
      machineName: source.machineName ?? '',
      appWorkProceduresRemark: source.appWorkProceduresRemark ?? '',
      machineProportion: isAdded && shares ? shares[jobNumber] ?? '1' : source.machineProportion ?? '',
      mainId: mainId ?? '',
      ...times,
      // The times come from the person's own row, since the machine's first row can be another person's.
      actualStartTime: own ? own.actualStartTime ?? '' : startsAt(times),
      actualEndTime: own ? own.actualEndTime ?? '' : times.shiftEndTime,
      timeSpan: source.timeSpan ?? '',
      timeProportion: source.timeProportion ?? '',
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

/** Each person has at least a tenth of a machine. */
export const mostPeople = 10

/** A share in tenths, from 0.1 to 1. */
export function toShare(value: unknown): number {
  const share = Number(value ?? 1)
  return Math.round(Math.min(1, Math.max(0.1, Number.isNaN(share) ? 1 : share)) * 10) / 10
}

/** The default share for a number of people. */
export const firstShare = (people: number) => people === 1 ? 1 : people === 2 ? 0.5 : 0.1

export const isWhole = (shares: readonly number[]) => shares.reduce((sum, share) => sum + Math.round(share * 10), 0) === 10

/** Changes a share. With two people the other one's share follows. */
export function withShare(shares: readonly number[], place: number, share: number): number[] {
  if (shares.length !== 2) return shares.map((old, other) => other === place ? toShare(share) : old)
  const own = Math.min(0.9, toShare(share))
  return shares.map((_, other) => other === place ? own : toShare(1 - own))
}

/** Whether exactly these people are at a machine, with these shares. */
export const isStaffedWith = ({ staff }: AllocationMachine, chosen: readonly StaffMember[], shares?: Readonly<Record<string, string>>) =>
  staff.length === chosen.length && chosen.every(({ workCode }) =>
    staff.some(row => row.jobNumber === workCode && (!shares || toShare(row.machineProportion) === Number(shares[workCode]))))

/** The machines to share, and the people who share them. */
export interface SharedMachines {
  process?: string
  shiftGroupName?: string
  machineList?: readonly { machineId: string, machineNo?: string, machineName?: string }[]
  staffList?: readonly { jobNumber?: string, name?: string, jobTypeName?: string, coefficient?: unknown }[]
}

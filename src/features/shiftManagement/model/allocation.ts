import dayjs from 'dayjs'
import { formatDateTime, idAsSent, momentOf, number, orElse, record, text, time, toSeconds, type Id, type Read } from '@/core'
import { now } from '@/platform'
import { field, listText, t } from '@/texts'
import type { OfferedShift } from './days'
import type { StaffMember } from './people'

/** A person at a machine in a shift. Without a person, the machine is free. */
export const readAllocationRow = record({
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
  machineProportion: number,
  appWorkProceduresRemark: text,
  shiftStartTime: time,
  shiftEndTime: time,
  actualStartTime: time,
  actualEndTime: time,
  /** The time that the person works at the machine, and its share of the shift. Requests send both back as they came. */
  timeSpan: idAsSent,
  timeProportion: idAsSent,
  shiftCodeName: text,
  jobTypeName: text,
  shiftGroupsName: text,
})
export type AllocationRow = Read<typeof readAllocationRow>

/** Whether a person is at the machine for only a part of the shift. */
export const isPart = ({ shiftStartTime, shiftEndTime, actualStartTime, actualEndTime }: AllocationRow) =>
  (actualStartTime || shiftStartTime) !== shiftStartTime || (!!actualEndTime && !!shiftEndTime && actualEndTime < shiftEndTime)

/**
 * Whether a person has left the machine before the end of the shift. A replacement that is planned for later doesn't
 * count yet.
 */
export const hasLeft = (row: AllocationRow, time = now()) => isPart(row) && !!row.actualEndTime && row.actualEndTime <= toTimeText(time)
  && row.actualEndTime < (row.shiftEndTime ?? '')

const toTimeText = (time: Date) => formatDateTime(time, 'yyyy-MM-dd HH:mm:ss')

type Times = Pick<AllocationRow, 'shiftStartTime' | 'shiftEndTime'>

/**
 * Whether a shift lies ahead, is running, or is over. Changes of people apply from the start of a coming shift, from
 * now on in a running shift, and to the whole of a past shift. A shift without an end counts as twelve hours long.
 */
export function stateOfShift({ shiftStartTime, shiftEndTime }: Times, time = now()): 'ahead' | 'running' | 'over' {
  if (!shiftStartTime || toTimeText(time) <= shiftStartTime) return 'ahead'
  const end = shiftEndTime || toTimeText(dayjs(shiftStartTime).add(12, 'hour').toDate())
  return end <= toTimeText(time) ? 'over' : 'running'
}

/** The time from which a newly assigned person works at a machine: now, or the start of the shift if it isn't running. */
const startsAt = (times: Times) => stateOfShift(times) === 'running' ? toTimeText(now()) : times.shiftStartTime ?? ''

const timesOf = ({ actualStartTime, actualEndTime, timeSpan, timeProportion }: AllocationRow) => ({
  actualStartTime: actualStartTime ?? '',
  actualEndTime: actualEndTime ?? '',
  timeSpan: timeSpan ?? '',
  timeProportion: timeProportion ?? '',
})

/**
 * Returns the times of a person who is new at a machine. `source` is the row of a colleague: its `timeSpan` and its
 * `timeProportion` are adjusted to the shorter or longer time of the new person.
 */
function timesOfNewcomer(source: AllocationRow, times: { shiftStartTime: string, shiftEndTime: string }) {
  const actualStartTime = startsAt(times)
  const minutes = minutesBetween(actualStartTime, times.shiftEndTime)
  const minutesBefore = minutesBetween(source.actualStartTime || times.shiftStartTime, source.actualEndTime || times.shiftEndTime)
  /** Adjusts a value of the colleague. A colleague who never came has none, so the value of the new person is `own` then. */
  const adjust = (value: number, own: number) => minutesBefore > 0 ? value * minutes / minutesBefore : own

  function adjustSpan(span: Id) {
    if (String(span).includes(':')) return writeMinutes(adjust(toSeconds(String(span)) / 60, minutes))
    return writeHundredths(adjust(Number(span), minutes / 60))
  }
  const isSame = minutes === minutesBefore || Number.isNaN(minutes)
  const { timeSpan = '', timeProportion = '' } = source
  return {
    actualStartTime,
    actualEndTime: times.shiftEndTime,
    timeSpan: isSame || timeSpan === '' ? timeSpan : adjustSpan(timeSpan),
    timeProportion: isSame || timeProportion === '' ? timeProportion
      : writeHundredths(adjust(Number(timeProportion), minutes / minutesBetween(times.shiftStartTime, times.shiftEndTime))),
  }
}

const minutesBetween = (from: string, to: string) => (momentOf(to).getTime() - momentOf(from).getTime()) / 60_000

const writeHundredths = (value: number) => String(Math.round(value * 100) / 100 || '')

/** Writes a duration as "02:30:00". */
const writeMinutes = (minutes: number) =>
  [minutes / 60, minutes % 60, 0].map(part => String(Math.floor(part)).padStart(2, '0')).join(':')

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

/** Describes the people at a machine with their shares: "王强 0.7、李明 0.3". */
const describePeople = ({ staff }: AllocationMachine) => listText(staff
  .map(({ userName = '', machineProportion }) => staff.length > 1 ? `${userName} ${toShare(machineProportion)}` : userName)
  .sort()) || t('staffing.nobody')

/** Describes the machines whose people or shares differ from those that the user saw. */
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
  shift: Omit<OfferedShift, 'received'>
  jobCatelog: string
}

/** Returns the rows to send, which replace the people at the machines by the selected ones. */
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
      ...own ? timesOf(own) : timesOfNewcomer(source, times),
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
  const share = Number(value ?? 1)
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

import {
  apiGet, byName, dateOnly, listOf, NO_VALUE, number, orElse, pageOf, record, text, textOrEmpty, time, type Read,
} from '@/core'
import type { PageNumber, ShiftParams } from '@/kit'
import { groupMachines, readProcessMachines } from './model'

/** Returns the machines that the user tends in a shift, grouped by work process. */
export async function getGrandstand({ planStartTimeX }: ShiftParams) {
  const params = { workStartTime: planStartTimeX }
  return groupMachines(await apiGet({ url: 'mesmultidata/worktable/machines', params }, listOf(readProcessMachines)) ?? [])
}

/** A machine that a repair worker looks after, with the number of its faults. */
const readOwnMachine = record({
  machineCode: text,
  machineNum: text,
  avgEfficiency: number,
  taskCount: number,
  todoTaskCount: number,
  abnormalIngotCount: number,
  runStatus: text,
  wipingStatus: text,
})
export type OwnMachine = Read<typeof readOwnMachine>

const readOwnMachines = record({
  /** The period that the machines' figures cover. */
  optStartTime: time,
  optEndTime: time,
  details: listOf(readOwnMachine),
})

export async function getOwnMachines({ planStartTimeX, planEndTimeX, limit }: ShiftParams & { limit?: number }) {
  const params = { workStartTime: planStartTimeX, workEndTime: planEndTimeX, limit }
  const reply = await apiGet({ url: 'mesmultidata/worktable/{jobType}/detail', params }, readOwnMachines)
  return { from: reply?.optStartTime, to: reply?.optEndTime, machines: reply?.details ?? [] }
}

/** Returns the numbers of the user's machines. `processType` selects a single process: 1 winding, 2 spinning. */
export async function getMachineNumbers({ workTime, processType }: { workTime: string, processType?: number }) {
  const url = 'mesmultidata/worktable/{jobType}/myMachineList'
  const machines = await apiGet({ url, params: { workTime, processType } }, listOf(record({ machineNo: orElse(text, NO_VALUE) })))
  return machines?.map(({ machineNo }) => machineNo)
}

const dailyUrl = (name: string) => `mesmultidata/worktable/dailyMachineDetail/${name}`

export const getTendedShifts = (day: { workDate: string, factoryCode: string }) => apiGet({ url: dailyUrl('shifts'), params: day }, listOf(text))

/** The machines that a person tends in a shift. */
const readDailyTending = record({
  id: textOrEmpty,
  jobNum: text,
  userName: text,
  jobName: text,
  shiftGroupCode: text,
  shiftCode: text,
  /** The numbers of the machines, such as "101,102". */
  machineNums: text,
  /** The person's share of the work at these machines. 1 means that the person tends them alone. */
  machineProportion: number,
})
export type DailyTending = Read<typeof readDailyTending>

interface TendingAsked { factoryCode: string, workDate: string, shiftCode: string, processCode: string }

export const getDailyTending = (page: PageNumber, asked: TendingAsked) =>
  apiGet({ url: dailyUrl('page'), params: { ...asked, ...page } }, pageOf(readDailyTending))

const readTendingOfOne = record({
  ...readDailyTending.fields,
  avatar: text,
  processDesc: text,
  /** The person's share of each machine, keyed by the number of the machine. */
  machineNumsProportion: byName(number),
  planStartTime: dateOnly,
})

export const getTendingOfOne = (id: string) => apiGet({ url: dailyUrl('detail'), params: { id } }, readTendingOfOne)

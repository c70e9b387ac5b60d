import { apiGet, rowsOf, type Rows } from '@/core'
import type { Page, PageNumber, ShiftParams } from '@/kit'
import { groupMachines, type ProcessMachines } from './model'

/** The machines that the user tends in a shift, by work process. */
export async function getGrandstand({ planStartTimeX }: ShiftParams) {
  return groupMachines(rowsOf(await apiGet<Rows<ProcessMachines>>({
    url: 'mesmultidata/worktable/machines',
    params: { workStartTime: planStartTimeX },
  })))
}

// The user's own machines in a shift

/** One of them, as its repairer looks at it. */
export interface OwnMachine {
  machineCode?: string | null
  machineNum?: string | number | null
  avgEfficiency?: number | string | null
  taskCount?: number | null
  todoTaskCount?: number | null
  abnormalIngotCount?: number | null
  runStatus?: number | string | null
  wipingStatus?: number | string | null
}

interface OwnMachines {
  /** What the figures cover. */
  optStartTime?: string | null
  optEndTime?: string | null
  details?: OwnMachine[] | null
}

export async function getOwnMachines({ planStartTimeX, planEndTimeX, limit }: ShiftParams & { limit?: number }) {
  const params = { workStartTime: planStartTimeX, workEndTime: planEndTimeX, limit }
  const reply = await apiGet<OwnMachines | null>({ url: 'mesmultidata/worktable/{jobType}/detail', params })
  return { from: reply?.optStartTime, to: reply?.optEndTime, machines: reply?.details ?? [] }
}

/** Their numbers alone. Who serves two processes asks for one of them: 1 winding, 2 spinning. */
export async function getMachineNumbers({ workTime, processType }: { workTime: string, processType?: number }) {
  const reply = await apiGet<{ machineNo?: string | number | null }[] | null>({
    url: 'mesmultidata/worktable/{jobType}/myMachineList',
    params: { workTime, processType },
  })
  return (reply ?? []).map(({ machineNo }) => String(machineNo ?? '--'))
}

// Who tended what on a day

const daily = (name: string) => `mesmultidata/worktable/dailyMachineDetail/${name}`

export const getTendedShifts = (day: { workDate: string, factoryCode: string }) => apiGet<string[]>({ url: daily('shifts'), params: day })

type Text = string | null

/** A person's machines of one shift. */
export interface DailyTending {
  id: string
  jobNum?: Text
  userName?: Text
  jobName?: Text
  shiftGroupCode?: Text
  shiftCode?: Text
  /** "101,102" */
  machineNums?: Text
  /** His share of them. */
  machineProportion?: number | string | null
}

interface TendingAsked { factoryCode: string, workDate: string, shiftCode: string, processCode: string }

export const getDailyTending = (page: PageNumber, asked: TendingAsked) =>
  apiGet<Page<DailyTending>>({ url: daily('page'), params: { ...asked, ...page } })

interface TendingOfOne extends DailyTending {
  avatar?: Text
  processDesc?: Text
  /** His share of each machine. */
  machineNumsProportion?: Partial<Record<string, number | string | null>> | null
  planStartTime?: Text
}

export const getTendingOfOne = (id: string) => apiGet<TendingOfOne | null>({ url: daily('detail'), params: { id } })

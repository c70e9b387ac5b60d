import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'
import type { MaintenanceTask } from '../model'
import { searched, tasks, type Month, type Search } from './address'
import { countsOf, type ProcessCount } from './processes'

interface OwnFigures {
  grabbed?: number
  total?: number
  finishRate?: number
  forRecheck?: number
  recheckFailed?: number
}

export async function getOwnFigures(shift: ShiftParams): Promise<OwnFigures> {
  const reply = await apiGet<Record<string, number> | null>({ url: tasks('getMyTaskStatistics'), params: shift })
  return {
    grabbed: reply?.toDayMyGrapTotal,
    total: reply?.toDayTotal,
    finishRate: reply?.toDayFinishRate,
    forRecheck: reply?.toDayRecheckTotal,
    recheckFailed: reply?.toDayRecheckFailedTotal,
  }
}

export interface ShiftFigures {
  factoryName?: string
  totalNum?: number
  manualNum?: number
  abnormalNum?: number
  pendingGrabNum?: number
  repairingNum?: number
  completedNum?: number
}

export const getShiftFigures = (shift: ShiftParams) => apiGet<ShiftFigures>({ url: tasks('getRepairStat'), params: shift })
export const getFactoryFigures = (shift: ShiftParams) => apiGet<ShiftFigures[]>({ url: tasks('getFactoryRepairStat'), params: shift })

/** How many tasks the user has grabbed and finished. */
export const getOwnFinished = (shift: ShiftParams) => apiGet<number | null>({ url: tasks('getGrabMyTaskFinished'), params: shift })

/** How long a repair takes, in minutes. */
export const getAverageDuration = (shift: ShiftParams) => apiGet<number | string>({ url: tasks('getToDayTaskDuration'), params: shift })

interface MonthFigures {
  monthTotal?: number
  repairTotal?: number
  alarmTotal?: number
  monthFinishedRate?: number
  todayFinishedVoList?: { planStartTime: string, todayTaskTotal?: number, todayTaskFinishedTotal?: number, todayFinishedRate?: number }[]
}

export const getMonthFigures = (month: Month) => apiGet<MonthFigures>({ url: tasks('getTaskFinishedStat'), params: month })

/** The tasks of a shift counted by their description, or by machine and description. */
export interface FaultCount {
  taskDesc?: string
  machineNoStr?: string
  count?: number
  durationTime?: number
  machineNo?: string
  machineName?: string
  workProcedureName?: string
}

type CountParams = ShiftParams & Search & {
  groupBy: 'fault' | 'machine'
  workProcedureId?: string
  factoryCode?: string
  /** "2": only those that the electricians are called for */
  taskBusiType?: string
}

const countFaults = (name: string, { groupBy, ...params }: CountParams) =>
  apiGet<FaultCount[]>({ url: tasks(name), params: { ...searched(params), groupType: groupBy === 'fault' ? 1 : 0 } })

export const countReported = (params: CountParams) => countFaults('getRepairTaskStat', params)
export const countAlarms = (params: CountParams) => countFaults('getAlarmTaskStat', params)

interface FalseRepairsReply { falseCompletionNum?: number, workProcedureList?: ProcessCount[] }

export async function countFalseRepairs(month: Month) {
  const reply = await apiGet<number | FalseRepairsReply | null>({ url: tasks('getFalseCompletionNum'), params: month })
  const { falseCompletionNum, workProcedureList } = typeof reply === 'object' ? reply ?? {} : { falseCompletionNum: reply }
  return { total: falseCompletionNum ?? 0, byProcess: countsOf(workProcedureList) }
}

export const getFalseRepairs = (params: Month & { workProcedureId?: string }) =>
  apiGet<MaintenanceTask[]>({ url: tasks('getFalseCompletionList'), params })

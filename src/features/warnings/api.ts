import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'

export interface ParameterAlarm {
  /** See `alarmKinds`. */
  alarmType?: string | number
  processLocName?: string
  machineNo?: string
  setValue?: string | number
  realValue?: string | number
  alarmInfo?: string
  alarmStartTime?: string
  /** Empty while it lasts. */
  alarmEndTime?: string | null
}

export const getParameterAlarms = (params: ShiftParams & { factoryCode: string }) =>
  apiGet<ParameterAlarm[]>({ url: 'admin/acAlarmLog/getAlarmList', params })

export interface YarnPushWarning { warnMachineNo?: string, workProcedureName?: string, content?: string, warnTime?: string }

export const getYarnPushWarnings = (workStartTime: string) =>
  apiGet<YarnPushWarning[]>({ url: 'mesmultidata/worktable/{jobType}/yarnPushWarningList', params: { workStartTime } })

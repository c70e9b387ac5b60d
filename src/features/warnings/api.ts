import { apiGet, listOf, record, text, time, type Read } from '@/core'
import type { ShiftParams } from '@/kit'

const readParameterAlarm = record({
  /** 1: air temperature, 2: twist, 3: wrong yarn, 4: single spindle, 5: air humidity, 6: origin of a bobbin */
  alarmType: text,
  processLocName: text,
  machineNo: text,
  /** With its unit, such as "30℃", or with the spindle, such as "490/1000". */
  setValue: text,
  realValue: text,
  alarmInfo: text,
  alarmStartTime: time,
  /** Empty while the warning lasts. */
  alarmEndTime: time,
})
export type ParameterAlarm = Read<typeof readParameterAlarm>

export const getParameterAlarms = (params: ShiftParams & { factoryCode: string }) =>
  apiGet({ url: 'admin/acAlarmLog/getAlarmList', params }, listOf(readParameterAlarm))

const readYarnPushWarning = record({ warnMachineNo: text, workProcedureName: text, content: text, warnTime: time })
export type YarnPushWarning = Read<typeof readYarnPushWarning>

export const getYarnPushWarnings = (workStartTime: string) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/yarnPushWarningList', params: { workStartTime } }, listOf(readYarnPushWarning))

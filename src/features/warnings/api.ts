import { apiGet, listOf, record, text, time, type Read } from '@/core'
import { withOpenWork, type ShiftParams } from '@/kit'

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
  /** The name of the shift in which the warning began, if it lasts into a later one. Added by the app. */
  earlierShift: text,
})
export type ParameterAlarm = Read<typeof readParameterAlarm>

type ShiftOfMill = ShiftParams & { factoryCode: string }

/**
 * Returns the warnings of a shift: the lasting ones before the others, and the latest first among both. For the running
 * shift, lasting warnings of earlier shifts are included.
 */
export async function getParameterAlarms(asked: ShiftOfMill) {
  const load = (params: ShiftOfMill) => apiGet({ url: 'admin/acAlarmLog/getAlarmList', params }, listOf(readParameterAlarm))
  const startOf = ({ alarmStartTime = '' }: ParameterAlarm) => alarmStartTime
  const isOpen = ({ alarmEndTime }: ParameterAlarm) => !alarmEndTime
  const alarms = await withOpenWork(asked, load(asked), load, {
    isOpen,
    keyOf: alarm => [alarm.alarmType, alarm.processLocName, alarm.machineNo, alarm.setValue, startOf(alarm)].join(),
    list: `warnings ${asked.factoryCode}`,
  })
  return alarms.sort((one, other) => Number(isOpen(other)) - Number(isOpen(one)) || startOf(other).localeCompare(startOf(one)))
}

const readYarnPushWarning = record({ warnMachineNo: text, workProcedureName: text, content: text, warnTime: time })
export type YarnPushWarning = Read<typeof readYarnPushWarning>

export const getYarnPushWarnings = (workStartTime: string) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/yarnPushWarningList', params: { workStartTime } }, listOf(readYarnPushWarning))

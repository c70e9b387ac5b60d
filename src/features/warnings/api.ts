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
 * Returns the warnings of a shift: the lasting ones first, the longest before the others. For the running shift,
 * lasting warnings of earlier shifts are included.
 */
export function getParameterAlarms(asked: ShiftOfMill) {
  const load = (params: ShiftOfMill) => apiGet({ url: 'admin/acAlarmLog/getAlarmList', params }, listOf(readParameterAlarm))
  const startOf = ({ alarmStartTime = '' }: ParameterAlarm) => alarmStartTime
  return withOpenWork(asked, load(asked), load, {
    isOpen: ({ alarmEndTime }) => !alarmEndTime,
    keyOf: alarm => [alarm.alarmType, alarm.processLocName, alarm.machineNo, alarm.setValue, startOf(alarm)].join(),
    order: (one, other) => startOf(one).localeCompare(startOf(other)),
    list: `warnings ${asked.factoryCode}`,
  })
}

const readYarnPushWarning = record({ warnMachineNo: text, workProcedureName: text, content: text, warnTime: time })
export type YarnPushWarning = Read<typeof readYarnPushWarning>

export const getYarnPushWarnings = (workStartTime: string) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/yarnPushWarningList', params: { workStartTime } }, listOf(readYarnPushWarning))

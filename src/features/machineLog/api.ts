import { apiGet, formatDateTime, formatShiftLabel, momentOf, shiftNameAt } from '@/core'
import { getWorkingDay, openFromEarlier, type OfEarlierShift, type ShiftParams } from '@/kit'

/** Search and sort parameters of the back end. */
interface Asked { planStartTimeX: string, keyword?: string, ascs?: string, descs?: string }

export interface Alarm extends OfEarlierShift {
  machineName?: string | null
  /** Such as "1号抓棉机". */
  machineFullName?: string | null
  processName?: string | null
  alarmName?: string | null
  startTime?: string | null
  durationTime?: string | null
  /** 1 once the machine has recovered. */
  isRestore?: number
}

const isLasting = ({ isRestore }: Alarm) => isRestore === 0

/** For day people the back end answers a shift with its whole day: the time of an alarm tells its shift. */
const nameShift = (alarm: Alarm): Alarm => {
  if (!alarm.startTime) return alarm
  const day = formatDateTime(getWorkingDay(momentOf(alarm.startTime)), 'yyyy-MM-dd')
  return { ...alarm, earlierShift: formatShiftLabel(day, shiftNameAt(alarm.startTime)) }
}
const getAlarmKey = ({ machineFullName, machineName, alarmName, startTime }: Alarm) =>
  [machineFullName ?? machineName, alarmName, startTime].join()

/** The alarms of a shift. The running shift also has open alarms of the last two days. */
const listOf = (url: string) => async (asked: ShiftParams & Omit<Asked, 'planStartTimeX'>) => {
  const load = async ({ planStartTimeX, keyword, ascs, descs }: typeof asked) =>
    await apiGet<Alarm[] | null>({ url, params: { planStartTimeX, keyword, ascs, descs } }) ?? []
  const [own, earlier] = await Promise.all([load(asked), openFromEarlier(asked, load, isLasting, { shifts: 4, list: url })])
  return [...own, ...new Map(earlier.map(alarm => [getAlarmKey(alarm), nameShift(alarm)])).values()]
}

const getNewest = listOf('mesmultidata/MachineAlarm/list')
export const getAlarms = (shift: ShiftParams) => getNewest({ ...shift, descs: 'startTime' })
export const findAlarms = listOf('mesmultidata/zelalarmdataCurrent/hisList')

/** Alarms of one kind on a machine, with their duration in minutes. */
export interface AlarmCount { machineName?: string, alarmName?: string, count?: number, totalDuration?: number }

export const countAlarms = (asked: Asked) => apiGet<AlarmCount[]>({ url: 'mesmultidata/MachineAlarm/stats', params: { ...asked } })

/** Stops of a roving frame by cause. */
export interface FrameStops {
  machineNo?: string
  brokenYarnStopCount?: number | string | null
  brokenBarStop?: number | string | null
  protectiveStop?: number | string | null
  faultStop?: number | string | null
}

export const getRovingStops = (params: { factoryCode?: string, shiftStartTime: string, shiftEndTime: string }) =>
  apiGet<FrameStops[]>({ url: 'mesmultidata/worktable/{jobType}/roving/break', params })

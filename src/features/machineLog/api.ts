import { apiGet, listOf, number, processNames, record, text, time, type ProcessCode, type Read, type Reader } from '@/core'
import { getShiftLabelAt, withOpenWork, type ShiftParams } from '@/kit'

/** The parameters of requests for alarms. `ascs` and `descs` name the columns to sort by, ascending and descending. */
interface Asked { planStartTimeX: string, keyword?: string, ascs?: string, descs?: string }

/** Reads the name of a process. Some back ends send its code, such as "WP_Spinning". */
const processName: Reader<string | undefined> = sent => processNames[sent as ProcessCode] ?? text(sent)

const readAlarm = record({
  /** The shift in which the alarm began, if this isn't the requested shift. */
  earlierShift: text,
  machineName: text,
  /** The full name of the machine, such as "1号抓棉机". */
  machineFullName: text,
  processName,
  alarmName: text,
  startTime: time,
  durationTime: text,
  /** 1 once the machine has recovered. */
  isRestore: number,
})
export type Alarm = Read<typeof readAlarm>

/**
 * Adds the shift in which the alarm began. Day workers get the alarms of a whole day in one response, without the
 * names of the shifts.
 */
const nameShift = (alarm: Alarm): Alarm =>
  alarm.startTime ? { ...alarm, earlierShift: getShiftLabelAt(alarm.startTime) } : alarm

/**
 * Returns a function that loads the alarms of a shift: the open ones first, the longest before the others. For the
 * running shift, open alarms of the three days before are included.
 */
const alarmsFrom = (url: string) => async (asked: ShiftParams & Omit<Asked, 'planStartTimeX'>) => {
  const load = ({ planStartTimeX, keyword, ascs, descs = ascs ? undefined : 'startTime' }: typeof asked) =>
    apiGet({ url, params: { planStartTimeX, keyword, ascs, descs } }, listOf(readAlarm))
  const alarms = await withOpenWork(asked, load(asked), load, {
    isOpen: ({ isRestore }) => isRestore === 0,
    keyOf: ({ machineFullName, machineName, alarmName, startTime }) => [machineFullName ?? machineName, alarmName, startTime].join(),
    order: (one, other) => (one.startTime ?? '').localeCompare(other.startTime ?? ''),
    list: url,
  })
  return alarms.map(alarm => alarm.earlierShift ? nameShift(alarm) : alarm)
}

export const getAlarms = alarmsFrom('mesmultidata/MachineAlarm/list')
export const findAlarms = alarmsFrom('mesmultidata/zelalarmdataCurrent/hisList')

/** The alarms of one kind on a machine: their number and their total duration in minutes. */
const readAlarmCount = record({
  machineName: text,
  alarmName: text,
  count: number,
  totalDuration: number,
})
export type AlarmCount = Read<typeof readAlarmCount>

export const countAlarms = (asked: Asked) => apiGet({ url: 'mesmultidata/MachineAlarm/stats', params: { ...asked } }, listOf(readAlarmCount))

/** The number of stops of a roving frame in a shift, for each cause. */
const readFrameStops = record({
  machineNo: text,
  brokenYarnStopCount: number,
  brokenBarStop: number,
  protectiveStop: number,
  faultStop: number,
})
export type FrameStops = Read<typeof readFrameStops>

export const getRovingStops = (params: { factoryCode?: string, shiftStartTime: string, shiftEndTime: string }) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/roving/break', params }, listOf(readFrameStops))

import { apiGet } from '@/core'

/** How the back end searches and sorts. */
interface Asked { planStartTimeX: string, keyword?: string, ascs?: string, descs?: string }

export interface Alarm {
  machineName?: string | null
  /** Such as "1号抓棉机" */
  machineFullName?: string | null
  processName?: string | null
  alarmName?: string | null
  startTime?: string | null
  durationTime?: string | null
  /** 1 when the machine is all right again. */
  isRestore?: number
}

export const getAlarms = ({ planStartTimeX }: Pick<Asked, 'planStartTimeX'>) =>
  apiGet<Alarm[]>({ url: 'mesmultidata/MachineAlarm/list', params: { descs: 'startTime', planStartTimeX } })

export const findAlarms = (asked: Asked) => apiGet<Alarm[]>({ url: 'mesmultidata/zelalarmdataCurrent/hisList', params: { ...asked } })

/** The alarms of one name on a machine, and how many minutes they took. */
export interface AlarmCount { machineName?: string, alarmName?: string, count?: number, totalDuration?: number }

export const countAlarms = (asked: Asked) => apiGet<AlarmCount[]>({ url: 'mesmultidata/MachineAlarm/stats', params: { ...asked } })

/** How often a roving frame has stopped, by cause. */
export interface FrameStops {
  machineNo?: string
  brokenYarnStopCount?: number | string | null
  brokenBarStop?: number | string | null
  protectiveStop?: number | string | null
  faultStop?: number | string | null
}

export const getRovingStops = (params: { factoryCode?: string, shiftStartTime: string, shiftEndTime: string }) =>
  apiGet<FrameStops[]>({ url: 'mesmultidata/worktable/{jobType}/roving/break', params })

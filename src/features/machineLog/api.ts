import { apiGet } from '@/core'
import { openFromEarlier, type OfEarlierShift, type ShiftParams } from '@/kit'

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

/** The alarms of a shift. The running shift also has open alarms of the previous one. */
const listOf = (url: string) => async (asked: ShiftParams & Omit<Asked, 'planStartTimeX'>) => {
  const load = async ({ planStartTimeX, keyword, ascs, descs }: typeof asked) =>
    await apiGet<Alarm[] | null>({ url, params: { planStartTimeX, keyword, ascs, descs } }) ?? []
  const lists = await Promise.all([load(asked), openFromEarlier(asked, load, ({ isRestore }) => isRestore === 0)])
  return lists.flat()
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

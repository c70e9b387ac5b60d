import { apiGet } from '@/core'
import { openFromEarlier, type OfEarlierShift, type ShiftParams } from '@/kit'

/** How the back end searches and sorts. */
interface Asked { planStartTimeX: string, keyword?: string, ascs?: string, descs?: string }

export interface Alarm extends OfEarlierShift {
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

/** The alarms of a shift; in the running one also those of the last shift that aren't over. */
const listOf = (url: string) => async (asked: ShiftParams & Omit<Asked, 'planStartTimeX'>) => {
  const load = async ({ planStartTimeX, keyword, ascs, descs }: typeof asked) =>
    await apiGet<Alarm[] | null>({ url, params: { planStartTimeX, keyword, ascs, descs } }) ?? []
  const lists = await Promise.all([load(asked), openFromEarlier(asked, load, ({ isRestore }) => isRestore === 0)])
  return lists.flat()
}

const getNewest = listOf('mesmultidata/MachineAlarm/list')
export const getAlarms = (shift: ShiftParams) => getNewest({ ...shift, descs: 'startTime' })
export const findAlarms = listOf('mesmultidata/zelalarmdataCurrent/hisList')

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

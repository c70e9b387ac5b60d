import { apiGet } from '@/core'

interface Shift { workStartTime: string }

/** A spindle of a winder, and how often the same thing has gone wrong there in a shift. */
export interface SpindleTrouble {
  machineNo?: string
  spindleNo?: string | number
  exceptionType?: string
  currentCount?: number
}

export const getSpindleTroubles = ({ workStartTime }: Shift) =>
  apiGet<SpindleTrouble[]>({ url: 'mesmultidata/spindleException/current/list', params: { workStartTime } })

export const countSpindleTroubles = ({ workStartTime }: Shift) =>
  apiGet<{ exceptionType: string, totalCount?: number }[]>({ url: 'mesmultidata/spindleException/summary', params: { workStartTime } })

export interface RecentTrouble extends SpindleTrouble {
  /** In the shift before, and in the one before that. */
  prevCount?: number
  prevPrevCount?: number
}

export const getRecentTroubles = ({ workStartTime }: Shift) =>
  apiGet<RecentTrouble[]>({ url: 'mesmultidata/spindleException/recent/list', params: { workStartTime } })

import { apiGet } from '@/core'

/** What has broken on a spinning frame in a shift. "Open" ends wait to be pieced up. */
export interface FrameBreaks {
  machineNum: string
  partitionId?: string
  /** Open ends, by side and together. */
  leftBreakCount?: number
  rightBreakCount?: number
  totalBreakCount?: number
  breakCount?: number
  /** At the start after a doffing. */
  startBreakCount?: number
  emptyDingCount?: number
  behindDingCount?: number
  weakTwistDingCount?: number
  /** Days since the frame was last wiped. */
  lastWipDay?: number
  /** At a change of the roving, and the track that brings it. */
  changeYarnBreakCount?: number
  trackNum?: number
}

export interface BreakStat {
  totalBreakCount?: number
  breakCount?: number
  startBreakCount?: number
  emptyDingCount?: number
  behindDingCount?: number
  weakTwistDingCount?: number
  totalChangeYarnBreakCount?: number
  partitionBreakCountList?: { partitionId: string, partition: string, totalBreakCount?: number }[]
  backwardStatDetails?: FrameBreaks[]
}

export const getBreaks = (params: { workStartTime: string, factoryCode?: string, type?: number }) =>
  apiGet<BreakStat>({ url: 'mesmultidata/worktable/{jobType}/break/stat', params })

import { apiGet } from '@/core'

/** What has broken in a shift, on one frame or on all. */
interface Breaks {
  /** Ends that wait to be pieced up. */
  totalBreakCount?: number
  breakCount?: number
  /** At the start after a doffing. */
  startBreakCount?: number
  emptyDingCount?: number
  behindDingCount?: number
  weakTwistDingCount?: number
}

export interface FrameBreaks extends Breaks {
  machineNum: string
  partitionId?: string
  /** The waiting ends by side. */
  leftBreakCount?: number
  rightBreakCount?: number
  /** Days since the frame was last wiped. */
  lastWipDay?: number
  /** At a change of the roving, and the track that brings it. */
  changeYarnBreakCount?: number
  trackNum?: number
}

/** A part of the floor. */
export interface Partition {
  partitionId: string
  partition: string
  totalBreakCount?: number
}

export interface BreakStat extends Breaks {
  totalChangeYarnBreakCount?: number
  partitionBreakCountList?: Partition[] | null
  backwardStatDetails?: FrameBreaks[]
}

export const getBreaks = (params: { workStartTime: string, factoryCode?: string, type?: number }) =>
  apiGet<BreakStat>({ url: 'mesmultidata/worktable/{jobType}/break/stat', params })

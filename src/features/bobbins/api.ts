import { apiGet } from '@/core'

type Figure = number | string | null

export interface TailYarnMachine {
  machineNo?: string
  /** Tubes that it has cleaned. */
  tubeCount?: number | null
  workTime?: string
  runningEfficiency?: Figure
}

/** What the tail-yarn machines have done, on either side of the hall. */
interface TailYarn {
  leftTitle?: string
  rightTitle?: string
  leftShiftTubeCount?: number | null
  rightShiftTubeCount?: number | null
  leftDayTubeCount?: number | null
  rightDayTubeCount?: number | null
  details?: TailYarnMachine[]
}

type Asked = { shiftStartTime: string, shiftEndTime: string, factoryCode?: string }

export const getTailYarn = (params: Asked) =>
  apiGet<TailYarn>({ url: 'mesmultidata/worktable/{jobType}/tailyarn/output', params })

/** How many chain cars of bobbins wait in a place, and how many empty bobbins. */
export interface RovingStock {
  location?: string
  fullYarnStock?: Figure
  tailYarnStock?: Figure
  emptyBobbinStock?: Figure
}

export const getRovingStock = (params: Asked) =>
  apiGet<RovingStock[]>({ url: 'mesmultidata/worktable/{jobType}/roving/stock', params })

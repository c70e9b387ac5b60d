import { apiGet } from '@/core'

type Fields = 'Winding' | 'Spinning' | 'Roving' | 'EndDraw' | 'PreDraw' | 'Card' | 'Bl' | 'Tail' | 'Air' | 'Compressor' | 'Other'

/** What a mill has used in a month, in kilowatt hours by category. */
export type MonthEnergy = Partial<Record<`wp${Fields}Count` | 'wpPackage', number>>

/** What one category has used in a shift. */
export interface ShiftEnergy {
  date: string
  /** "早班" or "晚班" */
  shift: string
  power?: number
  powerPerTon?: number
  /** The yarn spun meanwhile, in tons. */
  prdValue?: number
}

type Scope = { yearMonth: string, factoryCode?: string }

export const getMonthEnergy = (params: Scope) =>
  apiGet<MonthEnergy>({ url: 'mesmultidata/worktable/{jobType}/shiftPowerStatistics', params })

export const getShiftEnergy = (params: Scope & { processType: number }) =>
  apiGet<ShiftEnergy[]>({ url: 'mesmultidata/worktable/{jobType}/shiftPowerDetailList', params })

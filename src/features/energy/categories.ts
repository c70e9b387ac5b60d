import type { TextKey } from '@/texts'
import type { MonthEnergy } from './api'

export interface EnergyCategory {
  label: TextKey
  /** How requests call it. */
  processType: number
  /** Its figure of a month. */
  month: keyof MonthEnergy
  /** The work process whose people look at it first. */
  process?: string
}

/** What uses power in a mill. */
export const energyCategories: EnergyCategory[] = [
  { label: 'home_energy.laotong', processType: 1, month: 'wpWindingCount', process: 'WP_Winding' },
  { label: 'home_energy.xisha', processType: 2, month: 'wpSpinningCount', process: 'WP_Spinning' },
  { label: 'home_energy.cusha', processType: 3, month: 'wpRovingCount', process: 'WP_Roving' },
  { label: 'home_energy.mobing', processType: 4, month: 'wpEndDrawCount' },
  { label: 'home_energy.yubing', processType: 5, month: 'wpPreDrawCount' },
  { label: 'home_energy.shumian', processType: 6, month: 'wpCardCount', process: 'WP_BL' },
  { label: 'home_energy.qinghua', processType: 7, month: 'wpBlCount' },
  { label: 'home_energy.weishachuli', processType: 8, month: 'wpTailCount' },
  { label: 'home_energy.kongtiao', processType: 9, month: 'wpAirCount', process: 'WP_AirConditioner' },
  { label: 'home_energy.kongya', processType: 10, month: 'wpCompressorCount' },
  { label: 'home_energy.dabao', processType: 0, month: 'wpPackage' },
  { label: 'home_energy.qita', processType: 11, month: 'wpOtherCount' },
]

import { useSystemStore } from '@/core'
import { asSent, type TextKey } from '@/texts'
import type { MillPower, MonthEnergy } from './api'

interface EnergyCategory {
  label: TextKey
  /** The number of the category in requests */
  processType: number
  /** The name of the category in replies with the shares of a mill's energy */
  name: string
  color: string
  /** The fields that hold the energy of this category */
  month: keyof MonthEnergy
  shift: keyof MillPower
  /** The id under which the back end lists the machines of this category */
  machines?: string
  /** The work process whose staff see this category first */
  process?: string
}

/** The categories of energy use in a mill. */
export const energyCategories: EnergyCategory[] = [
  {
    label: 'home_energy.laotong', processType: 1, name: asSent('络筒'), color: 'var(--chart-4)', month: 'wpWindingCount', shift: 'wpWinding',
    machines: '4903C9E1-AC49-5277-84DE-3A0C038776E5', process: 'WP_Winding',
  },
  {
    label: 'home_energy.xisha', processType: 2, name: asSent('细纱'), color: 'var(--chart-1)', month: 'wpSpinningCount', shift: 'wpSpinning',
    machines: '21A9371F-2678-D569-7541-3A0C03874DD7', process: 'WP_Spinning',
  },
  {
    label: 'home_energy.cusha', processType: 3, name: asSent('粗纱'), color: 'var(--chart-12)', month: 'wpRovingCount', shift: 'wpRoving',
    machines: 'FE65C548-556D-ECBA-6EC0-3A0C0387141D', process: 'WP_Roving',
  },
  {
    label: 'home_energy.mobing', processType: 4, name: asSent('末并'), color: 'var(--chart-6)', month: 'wpEndDrawCount', shift: 'wpEndDraw',
    machines: 'C3CD81B6-C3B6-EE15-0563-3A0C0386D8DB',
  },
  {
    label: 'home_energy.yubing', processType: 5, name: asSent('预并'), color: 'var(--chart-9)', month: 'wpPreDrawCount', shift: 'wpPreDraw',
    machines: 'EA30827A-22AF-43AD-00E3-3A0C0386A262',
  },
  {
    label: 'home_energy.shumian', processType: 6, name: asSent('梳棉'), color: 'var(--chart-5)', month: 'wpCardCount', shift: 'wpCard',
    machines: '86552701-3851-2E25-8345-3A0C0386872D', process: 'WP_BL',
  },
  {
    label: 'home_energy.qinghua', processType: 7, name: asSent('清花'), color: 'var(--chart-11)', month: 'wpBlCount', shift: 'wpBl',
    machines: '182FB3E0-97B9-B947-80F5-3A0C03866ABA',
  },
  { label: 'home_energy.weishachuli', processType: 8, name: asSent('尾纱'), color: 'var(--chart-7)', month: 'wpTailCount', shift: 'wpTail', machines: 'WP_TailYarn' },
  { label: 'home_energy.kongtiao', processType: 9, name: asSent('空调'), color: 'var(--chart-2)', month: 'wpAirCount', shift: 'wpAir', process: 'WP_AirConditioner' },
  { label: 'home_energy.kongya', processType: 10, name: asSent('空压'), color: 'var(--chart-3)', month: 'wpCompressorCount', shift: 'wpCompress' },
  {
    label: 'home_energy.dabao', processType: 0, name: asSent('打包'), color: 'var(--chart-10)', month: 'wpPackage', shift: 'wpPackage',
    machines: '63ADB37B-79ED-D8FC-5EB6-3A0D398B4E3E',
  },
  { label: 'home_energy.qita', processType: 11, name: asSent('其他'), color: 'var(--chart-8)', month: 'wpOtherCount', shift: 'wpOther' },
]

export const categoryOf = (processType: string | null | undefined) =>
  energyCategories.find(category => String(category.processType) === processType)

const categoryFor = (worker?: string) => energyCategories.find(({ process }) => process === worker)

/** Returns the category that is selected at first for the current user. */
export const ownCategory = () => categoryFor(useSystemStore().sessionInfo?.processName) ?? categoryFor('WP_Spinning')!

/** The id under which the back end lists the winding machines of all mills. */
export const windersId = categoryFor('WP_Winding')!.machines!

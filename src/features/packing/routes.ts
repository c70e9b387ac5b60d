import { definePage } from '@/core'

// Packs of yarn

const monthPacks = (path: string) => definePage<'yearMonth'>(path, { title: 'packing.monthPacks' })

export const packersMonthPacks = monthPacks('mod/production/monthPackingList')
export const leadersMonthPacks = monthPacks('mod/ZLZZ/production/monthPackingList')

export const packWeights = definePage<'type' | 'currentShift'>('mod/production/packingWeightRanking', { title: 'packing.packWeights' })

// Bags of dust: the same three pages for those who pack them, for their group leaders and for the leaders of the mill

const dustPages = (job: 'ZLZZ' | 'LCDBG' | 'QSLJL', [month, shift, product]: readonly [string, string, string]) => ({
  month: definePage<'yearMonth'>(`mod/${job}/production/${month}`, { title: 'packing.monthBags' }),
  shift: definePage<'currentShift'>(`mod/${job}/production/${shift}`, { title: 'packing.shiftBags' }),
  product: definePage<'name' | 'shift'>(`mod/${job}/production/${product}`, { title: 'packing.bags' }),
})

export type DustPages = ReturnType<typeof dustPages>

const names = ['monthPackingStats', 'shiftPackingStats', 'packingDetail'] as const

export const packersDust = dustPages('LCDBG', names)
export const leadersDust = dustPages('QSLJL', names)
export const groupsDust = dustPages('ZLZZ', ['auxiliaryMonthPackingStats', 'auxiliaryShiftPackingStats', 'auxiliaryPackingDetail'])

// What went into the warehouse

const yarnIntake = (path: string) => definePage<'yearMonth' | 'factoryCode'>(path, { title: 'production_module.yarnInStock' })

export const millYarnIntake = yarnIntake('mod/YZBZ/production/yarnInStock')
export const grantedYarnIntake = yarnIntake('mod/SYZG/production/yarnInStock')

export const waste = definePage<'yearMonth'>('mod/YQZ/production/wasteList', { title: 'production_module.wasteTitle' })

import { definePage, type Page } from '@/core'
import type { TextKey } from '@/texts'

// Pages about packs of yarn

const monthPacks = (path: string, title: TextKey) => definePage<'yearMonth'>(path, { title, load: () => import('./pages/MonthPacks.vue') })

export const packersMonthPacks = monthPacks('mod/production/monthPackingList', 'packing.monthPacks')
export const leadersMonthPacks = monthPacks('mod/ZLZZ/production/monthPackingList', 'packing.yarnMonthPacks')

export const packWeights = definePage<'type' | 'currentShift'>('mod/production/packingWeightRanking', {
  title: 'packing.packWeights',
  load: () => import('./pages/PackWeights.vue'),
})

// Pages about packed bags of dust: in a month, in a shift, and of one product in a shift. Three roles have their own
// set of these pages.

export interface DustPages {
  month: Page<'yearMonth'>
  shift: Page<'currentShift'>
  /** The bags of one product in a shift. */
  product: Page<'name' | 'shift'>
}

interface Preset {
  /** Whether the page of a shift has a row for each bag, not for each product. */
  eachBag?: true
  /** Whether the page of a product shows only this product, not all bags of the shift. */
  ofProduct?: true
}

function dustPages(
  job: 'ZLZZ' | 'LCDBG' | 'QSLJL',
  [month, shift, product]: readonly [string, string, string],
  { eachBag, ofProduct }: Preset = {},
): DustPages {
  const pages: DustPages = {
    month: definePage(`mod/${job}/production/${month}`, {
      title: 'packing.monthBags',
      load: () => import('./pages/DustMonth.vue'),
      props: { pages: () => pages },
    }),
    shift: definePage(`mod/${job}/production/${shift}`, {
      title: 'packing.shiftBags',
      load: () => import('./pages/DustShift.vue'),
      props: { eachBag },
    }),
    product: definePage(`mod/${job}/production/${product}`, {
      title: 'packing.bags',
      load: () => import('./pages/DustProduct.vue'),
      props: { ofProduct },
    }),
  }
  return pages
}

const names = ['monthPackingStats', 'shiftPackingStats', 'packingDetail'] as const

export const packersDust = dustPages('LCDBG', names)
export const leadersDust = dustPages('QSLJL', names, { eachBag: true })
export const groupsDust = dustPages('ZLZZ', ['auxiliaryMonthPackingStats', 'auxiliaryShiftPackingStats', 'auxiliaryPackingDetail'], {
  ofProduct: true,
})

// Pages about goods taken into the warehouse

const yarnIntake = (path: string) => definePage<'yearMonth' | 'factoryCode'>(path, {
  title: 'production_module.yarnInStock',
  load: () => import('./pages/YarnIntake.vue'),
})

export const millYarnIntake = yarnIntake('mod/YZBZ/production/yarnInStock')
export const grantedYarnIntake = yarnIntake('mod/SYZG/production/yarnInStock')

export const waste = definePage<'yearMonth'>('mod/YQZ/production/wasteList', {
  title: 'production_module.wasteTitle',
  load: () => import('./pages/Waste.vue'),
})

/*
 * Declares the pages on energy use, each by a path, a title key and a loader that imports its
 * component when it is needed. Several pages come in two variants, one for a mill and one under a
 * YQZ path; a small factory takes the path, so both variants share title and component. The
 * category power pages also receive the comparison page of their own variant as a prop.
 */
import { definePage } from '@/core'

// Pages about the energy used by whole mills

const shiftEnergy = (path: string) =>
  definePage(path, { title: 'schedule_energe.title', load: () => import('./pages/ShiftEnergy.vue') })

export const millShiftEnergy = shiftEnergy('mod/energe/energeList')
export const parkShiftEnergy = shiftEnergy('mod/YQZ/energe/energeList')

const energyShares = (path: string) =>
  definePage<'factoryCode'>(path, { title: 'percentage_module.title', load: () => import('./pages/EnergyShares.vue') })

export const millEnergyShares = energyShares('mod/energe/percentage')
export const parkEnergyShares = energyShares('mod/YQZ/energe/percentage')

export const powerTrends = definePage('mod/YQZ/energe/trendCurve', {
  title: 'curve_module.title',
  load: () => import('./pages/PowerTrends.vue'),
})

// Pages about the energy used by the machines of a category

type Compared = 'machineNos' | 'allMachineNos' | 'processType'

const categoryComparison = (path: string) => definePage<Compared | 'factoryCode'>(path, {
  title: 'power_analysis.title',
  load: () => import('./pages/CategoryComparison.vue'),
})

export const millComparison = categoryComparison('mod/energe/powerAnalysis')
export const parkComparison = categoryComparison('mod/YQZ/energe/powerAnalysis')

/**
 * The component is shared, so it can't know by itself which comparison page to open. Each variant
 * therefore passes its own: the YQZ page gets `parkComparison`. The parameter hides the factory
 * `comparison` further down.
 */
const categoryPower = (path: string, comparison: typeof millComparison) => definePage<'currentShift' | 'processType' | 'factoryCode'>(path, {
  title: 'energe_detail.title',
  load: () => import('./pages/CategoryPower.vue'),
  props: { comparison },
})

/**
 * Runs while the module loads, so `millComparison` must already be declared above.
 */
export const millCategoryPower = categoryPower('mod/energe/detailList', millComparison)
export const parkCategoryPower = categoryPower('mod/YQZ/energe/detailList', parkComparison)

// Pages about the energy used by the machines of one work process

export const shiftPower = definePage<'currentShift' | 'processType'>('mod/XSZZ/production/shiftPowerConsumption', {
  title: 'production_module.shiftPowerConsumptionTitle',
  load: () => import('./pages/ShiftPower.vue'),
})

/**
 * Unlike `categoryComparison`, these pages take no `factoryCode`.
 */
const comparison = (path: string) => definePage<Compared>(path, {
  title: 'production_module.powerAnalysisTitle',
  load: () => import('./pages/PowerComparison.vue'),
})

export const shiftPowerComparison = comparison('mod/XSZZ/production/powerAnalysis')
export const windingPowerComparison = comparison('mod/ZLZZ/production/powerAnalysis')

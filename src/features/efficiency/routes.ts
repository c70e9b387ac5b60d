import { definePage } from '@/core'

/** Speed and efficiency of a mill's spinning frames in a shift. */
export const efficiencyOverview = definePage<'type' | 'factoryCode' | 'shiftSchedule'>('mod/YQZ/efficiency/efficiencyOverview', {
  title: 'efficiency_module.overviewTitle',
  load: () => import('./pages/EfficiencyOverview.vue'),
})

/** The spinning frames in one band of speed or efficiency. */
export const efficiencyBand = definePage<'type' | 'rangeKey' | 'factoryCode' | 'shiftSchedule'>('mod/YQZ/efficiency/rangeDetail', {
  title: 'efficiency_module.spindleSpeedOverviewTitle',
  load: () => import('./pages/EfficiencyBand.vue'),
})

export const efficiencyTrend = definePage<'factoryCode'>('mod/YQZ/efficiency/efficiencyTrend', {
  title: 'efficiency_module.trendTitle',
  load: () => import('./pages/EfficiencyTrend.vue'),
})

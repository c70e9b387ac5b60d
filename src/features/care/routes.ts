import { definePage } from '@/core'

// Pages with care orders: those of a day, a single one, and the plan of a month

export const carePool = definePage<'canJoin'>('mod/careOrder/more', {
  title: 'careOrder.wipingZoneTitle',
  load: () => import('./pages/CarePool.vue'),
})

export const careDetail = definePage<'taskId' | 'canJoin' | 'started' | 'status'>('mod/careOrder/detail', {
  title: 'careOrder.common.detail',
  load: () => import('./pages/CareDetail.vue'),
})

export const carePlan = definePage<'yearMonth' | 'workProcedureCode'>('mod/careOrder/plan', {
  title: 'careOrder.buttons.plan',
  load: () => import('./pages/CarePlan.vue'),
})

// Pages with rankings and counts of care orders. The query key `yearMonth` holds a whole day here, such as
// "2025-06-18".

export const careRanking = definePage<'yearMonth'>('mod/careOrder/ranking', {
  title: 'careOrder.ranking.rankTitle',
  load: () => import('./pages/CareRanking.vue'),
})

export const rankedCare = definePage<'workDate' | 'jobNumber' | 'factoryCode'>('mod/careOrder/rankingDetail', {
  title: 'careOrder.ranking.pageTitle',
  load: () => import('./pages/RankedCare.vue'),
})

export const doneRanking = definePage<'yearMonth'>('mod/careOrder/doneRanking', {
  title: 'careOrder.ranking.doneTitle',
  load: () => import('./pages/DoneRanking.vue'),
})

/** With the query key `completed` the page begins with the completed orders. */
type Counted = 'yearMonth' | 'workProcedureId' | 'completed'

export const careOfMonth = definePage<Counted>('mod/careOrder/countByMonth', {
  title: 'careOrder.monthStats.title',
  load: () => import('./pages/CareCounts.vue'),
  props: { of: 'month' },
})

export const careOfDay = definePage<Counted>('mod/careOrder/countByDay', {
  title: 'careOrder.dayStats.title',
  load: () => import('./pages/CareCounts.vue'),
  props: { of: 'day' },
})

// Pages for upkeep workers, with fewer controls. No other page of the app links to them.

export const upkeepPlan = definePage<'yearMonth'>('mod/BYG/wipingOrder/plan', {
  title: 'careOrder.buttons.plan',
  load: () => import('./pages/CarePlan.vue'),
  props: { readOnly: true },
})

export const upkeepPool = definePage('mod/BYG/wipingOrder/more', {
  title: 'careOrder.wipingZoneTitle',
  load: () => import('./pages/CarePool.vue'),
  props: { forUpkeep: true },
})

export const upkeepDetail = definePage<'taskId' | 'status'>('mod/BYG/wipingOrder/detail', {
  title: 'careOrder.detail.title',
  load: () => import('./pages/CareDetail.vue'),
  props: { forUpkeep: true },
})

export const upkeepHistory = definePage<'yearMonth'>('mod/BYG/wipingOrder/history', {
  title: 'careOrder.detail.completeBtn',
  load: () => import('./pages/CareCounts.vue'),
  props: { of: 'done' },
})

// Pages with the care orders of a day, and with one of them as read-only rows. No other page of the app links to
// them.

export const careItems = definePage('mod/MaintenanceOrder/MaintenanceOrder', {
  title: 'maintenance_order_module.title',
  load: () => import('./pages/CareItems.vue'),
})

export const careItem = definePage<'taskId'>('mod/MaintenanceOrder/MaintenanceOrderDetail', {
  title: 'maintenance_order_module.detailTitle',
  load: () => import('./pages/CareItem.vue'),
})

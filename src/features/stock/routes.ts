import { definePage } from '@/core'

/** The spare parts that a mill's repairers have. */
export const stock = definePage('mod/InventoryStatistics/InventoryStatistics', {
  title: 'inventory_statistics_module.title',
  load: () => import('./pages/Stock.vue'),
})

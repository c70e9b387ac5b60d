import { definePage } from '@/core'

/** The spare parts of a mill's repair workshop. */
export const stock = definePage('mod/InventoryStatistics/InventoryStatistics', {
  title: 'inventory_statistics_module.title',
  load: () => import('./pages/Stock.vue'),
})

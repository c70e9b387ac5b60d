/*
 * Describes the table columns for spare parts. The brand comes from vfree1 and the specification
 * from vfree2, and a missing quantity counts as 0.
 */
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { StockItem } from '../api'

export const stockColumns = (): Column<StockItem>[] => [
  { key: 'materialName', title: t('inventory_statistics_module.name') },
  { key: 'vfree1', title: t('inventory_statistics_module.brand') },
  { key: 'vfree2', title: t('inventory_statistics_module.spec') },
  { key: 'auxiliaryQuantity', title: t('inventory_statistics_module.stockQuantity'), value: item => item.auxiliaryQuantity ?? 0 },
]

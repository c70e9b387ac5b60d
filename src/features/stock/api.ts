import { apiPost, useSystemStore } from '@/core'
import type { Page, PageNumber } from '@/kit'

/** A spare part in the store of a mill's repairers. */
export interface StockItem {
  id: string
  materialName?: string | null
  /** Its brand, and its specification. */
  vfree1?: string | null
  vfree2?: string | null
  auxiliaryQuantity?: number | null
}

/** In the user's own mill. */
export function findStock({ current, size }: PageNumber, keyword = '') {
  const { factoryName = '', factoryCode = '' } = useSystemStore().sessionInfo ?? {}
  return apiPost<Page<StockItem>>({
    url: 'mesmultidata/materialInAndOut/getInventoryData',
    params: { pageNo: current, pageSize: size, materialName: keyword, departmentName: factoryName, departmentCode: factoryCode },
  })
}

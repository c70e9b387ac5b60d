import { apiPost, useSystemStore } from '@/core'
import type { Page, PageNumber } from '@/kit'

/** A spare part in the store of the repair workshop. */
export interface StockItem {
  id: string
  materialName?: string | null
  /** Brand and specification. */
  vfree1?: string | null
  vfree2?: string | null
  auxiliaryQuantity?: number | null
}

/** Searches the user's own mill. */
export function findStock({ current, size }: PageNumber, keyword = '') {
  const { factoryName = '', factoryCode = '' } = useSystemStore().sessionInfo ?? {}
  return apiPost<Page<StockItem>>({
    url: 'mesmultidata/materialInAndOut/getInventoryData',
    params: { pageNo: current, pageSize: size, materialName: keyword, departmentName: factoryName, departmentCode: factoryCode },
  })
}

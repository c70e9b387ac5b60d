import { apiPost, number, pageOf, record, text, textOrEmpty, useSystemStore, type Read } from '@/core'
import type { PageNumber } from '@/kit'

/** A spare part in the store of a mill's repair workshop. */
const readStockItem = record({
  id: textOrEmpty,
  materialName: text,
  /** Brand and specification. */
  vfree1: text,
  vfree2: text,
  auxiliaryQuantity: number,
})
export type StockItem = Read<typeof readStockItem>

/** Searches the spare parts of the user's own mill. */
export function findStock({ current, size }: PageNumber, keyword = '') {
  const { factoryName = '', factoryCode = '' } = useSystemStore().sessionInfo ?? {}
  return apiPost({
    url: 'mesmultidata/materialInAndOut/getInventoryData',
    params: { pageNo: current, pageSize: size, materialName: keyword, departmentName: factoryName, departmentCode: factoryCode },
    changesData: false,
  }, pageOf(readStockItem))
}

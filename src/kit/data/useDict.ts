import { apiGet, path } from '@/core'
import type { Load, NoKey } from './loader'
import { remember } from './remember'
import { useLoad } from './useLoad'

export interface DictItem {
  value: string
  label: string
}

/**
 * The entries of a dictionary of the back end, asked for once.
 *
 *     const faultTypes = useDict('fault_type')      faultTypes.data
 */
export const useDict = (type: string | (() => string | NoKey)): Load<readonly DictItem[]> =>
  useLoad({ key: typeof type === 'string' ? () => type : type, load: getDict, empty: [] })

const getDict = remember(async (type: string): Promise<readonly DictItem[]> =>
  Object.values(await apiGet<Record<string, DictItem> | DictItem[] | null>(path`admin/dict/type/${type}`) ?? {}))

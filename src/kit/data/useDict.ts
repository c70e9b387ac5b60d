import { apiGet, onSessionEnd, path } from '@/core'
import { useLoad } from './useLoad'
import type { Load, NoKey } from './loader'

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

const dicts = new Map<string, Promise<readonly DictItem[]>>()
onSessionEnd(() => dicts.clear())

function getDict(type: string) {
  const dict = dicts.get(type) ?? apiGet<Record<string, DictItem> | DictItem[] | null>(path`admin/dict/type/${type}`)
    .then(entries => Object.values(entries ?? {}))
  dicts.set(type, dict)
  dict.catch(() => dicts.delete(type))
  return dict
}

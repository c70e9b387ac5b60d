import { apiGet, byName, listOf, path, record, textOrEmpty } from '@/core'
import { extend } from './extend'
import type { Load, NoKey } from './loader'
import { remember } from './remember'
import { useLoad } from './useLoad'

export interface DictItem {
  value: string
  label: string
}

export interface Dict extends Load<readonly DictItem[]> {
  /** Returns the label of a code. Some records hold the code as a number. */
  label(code: string | number | null | undefined): string | undefined
}

/**
 * Loads a dictionary of the back end: the labels for codes, such as those of fault types. Each dictionary is
 * requested only once.
 *
 *     const faultTypes = useDict('fault_type')      faultTypes.data, faultTypes.label(task.faultType)
 */
export function useDict(type: string | (() => string | NoKey)): Dict {
  const load = useLoad({ key: typeof type === 'string' ? () => type : type, load: getDict, empty: [] })
  const label: Dict['label'] = code => load.data.find(({ value }) => value === String(code))?.label
  return extend(load, { label })
}

const readItem = record({ value: textOrEmpty, label: textOrEmpty })

/** Reads the items of a dictionary. Some endpoints send a list, others an object with the codes as its keys. */
const readDict = (sent: unknown): readonly DictItem[] => listOf(readItem)(sent) ?? Object.values(byName(readItem)(sent) ?? {})

const getDict = remember((type: string) => apiGet(path`admin/dict/type/${type}`, readDict))

import { inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'
import { apiGet, byName, listOf, path, record, textOrEmpty, useOpenPage } from '@/core'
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

/** The dictionaries in use, each with the page or the home card that shows its labels. */
const dicts = shallowReactive(new Set<{ owner: unknown, dict: Load<unknown> }>())
const ownerKey: InjectionKey<symbol> = Symbol('owner of dictionaries')
const useOwner = () => inject(ownerKey, undefined) ?? useOpenPage()

/** Separates the dictionaries of a home card from those of the other cards. */
export const separateDicts = () => provide(ownerKey, Symbol('home card'))

/** Returns a function that finds a dictionary of this page or home card that couldn't be loaded. */
export function useFailedDict() {
  const owner = useOwner()
  return () => [...dicts].find(used => used.owner === owner && used.dict.error)?.dict
}

/**
 * Loads a dictionary of the back end: the labels for codes, such as those of fault types. Each dictionary is
 * requested only once. If this fails, the page or the home card says so.
 *
 *     const faultTypes = useDict('fault_type')      faultTypes.data, faultTypes.label(task.faultType)
 */
export function useDict(type: string | (() => string | NoKey)): Dict {
  const load = useLoad({ key: typeof type === 'string' ? () => type : type, load: getDict, empty: [] })
  const used = { owner: useOwner(), dict: load }
  dicts.add(used)
  onScopeDispose(() => dicts.delete(used))
  const label: Dict['label'] = code => load.data.find(({ value }) => value === String(code))?.label
  return extend(load, { label })
}

const readItem = record({ value: textOrEmpty, label: textOrEmpty })

/** Reads the items of a dictionary. Some endpoints send a list, others an object with the codes as its keys. */
const readDict = (sent: unknown): readonly DictItem[] => listOf(readItem)(sent) ?? Object.values(byName(readItem)(sent) ?? {})

const getDict = remember((type: string) => apiGet(path`admin/dict/type/${type}`, readDict))

import { useSystemStore } from '@/core'
import { extend, useProcessTabs } from '@/kit'
import { families, type Family } from '../families'

/** The process whose machines are shown. Users without a choice have a fixed one. */
export function useQualityProcess(family: Family, asked?: string) {
  const { codes, first, roles } = families[family]
  const chooses = !roles || roles.some(role => role === useSystemStore().currentRole)
  const { tabs } = useProcessTabs({ codes, roles, asked: (chooses && asked) || first })
  return extend(tabs, {
    get code() { return tabs.selected ?? first },
    /** Null until the processes are loaded. Winding is requested without a process. */
    get asked() { return tabs.selected === null || tabs.selected === 'WP_Winding' ? {} : tabs.params },
  })
}

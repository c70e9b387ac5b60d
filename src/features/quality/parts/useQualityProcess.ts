import { useSystemStore } from '@/core'
import { extend, useProcessTabs } from '@/kit'
import { families, type Family } from '../families'

/** The process whose machines are shown. Users who can't choose always see the process `first`. */
export function useQualityProcess(family: Family, asked?: string) {
  const { codes, first, roles } = families[family]
  const chooses = !roles || roles.some(role => role === useSystemStore().currentRole)
  const isOffered = chooses && codes.some(code => code === asked)
  const { tabs } = useProcessTabs({ codes, roles, asked: isOffered ? asked : first })
  return extend(tabs, {
    get code() { return tabs.selected ?? first },
    /** The request parameters for the process: null until the processes are loaded, empty for winding. */
    get asked() { return tabs.selected === null || tabs.selected === 'WP_Winding' ? {} : tabs.params },
  })
}

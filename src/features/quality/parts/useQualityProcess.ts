import { useSystemStore } from '@/core'
import { extend, useProcessTabs, type Choice } from '@/kit'
import { families, type Family } from '../families'

/** The process of a mill whose machines are shown. Users who can't choose always see the process `first`. */
export function useQualityProcess(family: Family, mill: Choice, asked?: string) {
  const { codes, first, roles } = families[family]
  const chooses = !roles || roles.some(role => role === useSystemStore().currentRole)
  const initial = codes.find(code => chooses && code === asked) ?? first
  const { tabs } = useProcessTabs({ single: true, codes, roles, asked: initial, mill: () => mill.selected })
  return extend(tabs, {
    get code() { return tabs.selected ?? initial },
    /** The request parameters for the process: null until the processes are loaded, empty for winding. */
    get asked() { return this.code === 'WP_Winding' ? {} : tabs.params },
  })
}

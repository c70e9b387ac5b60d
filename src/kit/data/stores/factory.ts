import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, useSystemStore } from '@/core'
import { createResource } from '../resource'
import { toProcessList, type ProcessItem, type ProcessRecord } from './process'

export interface FactoryItem {
  factoryCode: string
  factoryName: string
  processList: ProcessItem[]
}

/** The mills in the user's park. */
export const useFactoryStore = defineStore('factory', () => {
  const system = useSystemStore()
  const factories = createResource({ key: () => system.sessionInfo?.parkCode, load: getFactories, empty: [] })
  return { factories, factoryList: computed(() => factories.data) }
})

async function getFactories(): Promise<FactoryItem[]> {
  const records = await apiGet<{ code: string, name: string, wpProcessList?: ProcessRecord[] }[] | null>('admin/user/getParkAndFactoryList')
  return (records ?? []).map(({ code, name, wpProcessList }) =>
    ({ factoryCode: code, factoryName: name, processList: toProcessList(wpProcessList) }))
}

/*
 * Loads the mills with their processes into a shared resource and gives the fields of the response
 * the names that pages use. The list is empty until the first response.
 */
import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, listOf, listOrEmpty, record, textOrEmpty, useSystemStore } from '@/core'
import { createResource } from '../resource'
import { readProcess, type ProcessItem } from './process'

export interface FactoryItem {
  factoryCode: string
  factoryName: string
  processList: ProcessItem[]
}

/** The mills in the user's park. */
export const useFactoryStore = defineStore('factory', () => {
  const system = useSystemStore()
  const factories = createResource({
    // An object, since a profile without a park still has mills.
    key: () => system.sessionInfo && { parkCode: system.sessionInfo.parkCode },
    load: getFactories,
    empty: [],
  })
  return { factories, factoryList: computed(() => factories.data) }
})

/**
 * Takes no argument: the park code in the key decides when to load, but isn't sent from here. A
 * mill without a process list gets an empty one, so callers can loop over `processList` without a
 * check.
 */
async function getFactories(): Promise<FactoryItem[]> {
  const readMill = record({ code: textOrEmpty, name: textOrEmpty, wpProcessList: listOf(readProcess) })
  const mills = await apiGet('admin/user/getParkAndFactoryList', listOrEmpty(readMill))
  return mills.map(({ code, name, wpProcessList = [] }) => ({ factoryCode: code, factoryName: name, processList: wpProcessList }))
}

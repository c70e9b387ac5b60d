import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, listOf, number, orElse, record, text, textOrEmpty, useSystemStore, type Read } from '@/core'
import { asSent } from '@/texts'
import { shortProcessName } from '../processText'
import { createResource } from '../resource'

/** A work process of a mill, such as spinning. */
export const readProcess = record({
  id: textOrEmpty,
  /** The code of the process, such as "WP_Spinning". */
  code: textOrEmpty,
  label: sent => shortProcessName(text(sent)) ?? '',
  value: orElse(number, 0),
})
export type ProcessItem = Read<typeof readProcess>

/** The packing process, which the back end's list of processes may lack. Its id is the same in every mill. */
export const packingProcess: ProcessItem =
  { id: '63ADB37B-79ED-D8FC-5EB6-3A0D398B4E3E', code: 'WP_Package', label: asSent('打包'), value: 6 }

/** The work processes of the user's mill. */
export const useProcessStore = defineStore('process', () => {
  const system = useSystemStore()
  const processes = createResource({
    key: () => system.sessionInfo?.factoryCode,
    load: factoryCode => apiGet({ url: 'mesmultidata/worktable/wpProcess/list', params: { factoryCode } }, listOf(readProcess)),
    empty: [],
  })

  return {
    processes,
    spinningProcesses: computed(() => processes.data),
    getProcessByCode: (code: string) => processes.data.find(process => process.code === code),
    getProcessById: (id: string) => processes.data.find(process => process.id === id),
  }
})

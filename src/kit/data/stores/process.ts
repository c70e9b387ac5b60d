import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, useSystemStore } from '@/core'
import { createResource } from '../resource'

/** A work process of a mill, such as spinning. */
export interface ProcessItem {
  id: string
  /** For example "WP_Spinning". */
  code: string
  label: string
  value: number
}

export type ProcessRecord = { [Field in keyof ProcessItem]?: string | number | null }

/** The work processes of the user's mill. */
export const useProcessStore = defineStore('process', () => {
  const system = useSystemStore()
  const processes = createResource({
    key: () => system.sessionInfo?.factoryCode,
    load: async factoryCode => toProcessList(await apiGet({ url: 'mesmultidata/worktable/wpProcess/list', params: { factoryCode } })),
    empty: [],
  })

  return {
    processes,
    spinningProcesses: computed(() => processes.data),
    getProcessByCode: (code: string) => processes.data.find(process => process.code === code),
    getProcessById: (id: string) => processes.data.find(process => process.id === id),
  }
})

export const toProcessList = (records: readonly ProcessRecord[] | null | undefined): ProcessItem[] =>
  (records ?? []).map(({ id, code, label, value }) => ({
    id: String(id ?? ''),
    code: String(code ?? ''),
    label: String(label ?? '').replace(/工序$/, ''),
    value: Number(value) || 0,
  }))

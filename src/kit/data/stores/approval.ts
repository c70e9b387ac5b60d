import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiPost, listOf, number, record, text, useSystemStore } from '@/core'
import type { Loader } from '../loader'
import { createResource } from '../resource'

/** The number of approvals of each kind that wait for the user; undefined while unknown. */
export type ApprovalStats = Partial<Record<keyof typeof itemCodes, number>>

const itemCodes = {
  reissueApprovalCount: 'P002',
  leaveApprovalCount: 'P003',
  outputErrorCount: 'P007',
  machineErrorCount: 'P008',
}

export const useApprovalStore = defineStore('approval', () => {
  const system = useSystemStore()
  const approvals: Loader<ApprovalStats> = createResource({
    key: () => system.sessionInfo?.userId,
    load: () => getApprovalStats(() => approvals.data),
    empty: {},
  })
  return { approvals, approvalStats: computed(() => approvals.data), refreshApprovalStats: approvals.reload }
})

/** Loads the counts. If the response contains no list, the present counts stay. */
async function getApprovalStats(present: () => ApprovalStats): Promise<ApprovalStats> {
  const kinds = await apiPost(
    { url: 'task/process-instance/statMineTask', changesData: false },
    listOf(record({ itemCode: text, pendingCount: number })),
  )
  if (!kinds) return present()
  const countOf = (code: string) => kinds.findLast(kind => kind.itemCode === code)?.pendingCount ?? 0
  return Object.fromEntries(Object.entries(itemCodes).map(([name, code]) => [name, countOf(code)]))
}

import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, path, useSystemStore } from '@/core'
import { createResource } from '@/kit'

export interface HostelNotice {
  id: string
  title: string
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string | null
  isRead: 0 | 1
  /** How many of all notices the user hasn't read; told only of the newest. */
  unreadNum?: number
}

/** The newest notice, for all who show it. */
export const useNoticeStore = defineStore('notice', () => {
  const system = useSystemStore()
  const latest = createResource({
    key: () => system.sessionInfo?.userId,
    load: () => apiGet<HostelNotice | null>('hostel/hostelNotice/latest'),
    empty: null,
  })

  async function markNoticeAsRead(id: string) {
    await apiGet(path`hostel/hostelNotice/read/${id}`)
    await latest.reload()
  }

  return { latest, noticeLatest: computed(() => latest.data), markNoticeAsRead }
})

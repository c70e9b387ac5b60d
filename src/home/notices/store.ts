/*
 * Shares the newest notice of the logged-in user, with null while there is none, and lets
 * components mark a notice as read.
 */
import { defineStore } from 'pinia'
import { computed } from 'vue'
import { useSystemStore } from '@/core'
import { createResource, noteChange } from '@/kit'
import { getNewestNotice, markAsRead } from './api'

/** The newest notice. All components that show it share this store. */
export const useNoticeStore = defineStore('notice', () => {
  const system = useSystemStore()
  const latest = createResource({ key: () => system.sessionInfo?.userId, load: getNewestNotice, empty: null })

  async function markNoticeAsRead(id: string) {
    await markAsRead(id)
    // If the request fails, the await above throws, so no change is noted and the caller gets the
    // error.
    noteChange()
  }

  return { latest, noticeLatest: computed(() => latest.data), markNoticeAsRead }
})

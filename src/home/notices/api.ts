import { apiGet, formatDateTime, path } from '@/core'
import type { Page, PageNumber } from '@/kit'

interface HostelNotice {
  id: string
  title: string
  /** Formatted text (HTML). */
  content?: string | null
  /** Format: "YYYY-MM-DD HH:mm:ss" */
  createTime?: string | null
  createBy?: string | null
  /** Ids of stored files, joined by commas. */
  files?: string | null
  isRead: 0 | 1
  /** The number of all unread notices. Only the newest notice carries it. */
  unreadNum?: number
}

/** The time of a notice, or an empty text if it is unknown. */
export const timeOf = ({ createTime }: HostelNotice) => formatDateTime(createTime, { format: 'yyyy-MM-dd HH:mm', fallback: '' })

export const getNewestNotice = () => apiGet<HostelNotice | null>('hostel/hostelNotice/latest')
/** Whether a notice addresses the whole group or only the reader's park. */
export type NoticeScope = 'group' | 'park'
export const getNotices = (page: PageNumber, asked: { scope?: NoticeScope, keyword?: string }) =>
  apiGet<Page<HostelNotice>>({ url: 'hostel/hostelNotice/page', params: { ...page, ...asked } })
export const getNotice = (id: string) => apiGet<HostelNotice>(path`hostel/hostelNotice/${id}`)
export const markAsRead = (id: string) => apiGet(path`hostel/hostelNotice/read/${id}`)

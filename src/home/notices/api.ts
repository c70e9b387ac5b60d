import { apiGet, formatDateTime, path } from '@/core'
import type { Page, PageNumber } from '@/kit'

interface HostelNotice {
  id: string
  title: string
  /** Formatted text */
  content?: string | null
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string | null
  createBy?: string | null
  /** Ids of stored files, joined by commas. */
  files?: string | null
  isRead: 0 | 1
  /** How many of all notices the user hasn't read; told only of the newest. */
  unreadNum?: number
}

/** Empty where none is known. */
export const timeOf = ({ createTime }: HostelNotice) => formatDateTime(createTime, { format: 'yyyy-MM-dd HH:mm', fallback: '' })

export const getNewestNotice = () => apiGet<HostelNotice | null>('hostel/hostelNotice/latest')
/** Some are for the whole group, the others for the reader's park. */
export type NoticeScope = 'group' | 'park'
export const getNotices = (page: PageNumber, asked: { scope?: NoticeScope, keyword?: string }) =>
  apiGet<Page<HostelNotice>>({ url: 'hostel/hostelNotice/page', params: { ...page, ...asked } })
export const getNotice = (id: string) => apiGet<HostelNotice>(path`hostel/hostelNotice/${id}`)
export const markAsRead = (id: string) => apiGet(path`hostel/hostelNotice/read/${id}`)

import {
  apiGet, fileIds, formatDateTime, number, oneOf, pageOf, path, record, text,
  textOrEmpty, time, type Read,
} from '@/core'
import type { PageNumber } from '@/kit'

const readNotice = record({
  id: textOrEmpty,
  title: textOrEmpty,
  /** The text of the notice, in HTML. */
  content: text,
  /** In the format "YYYY-MM-DD HH:mm:ss". */
  createTime: time,
  /** The ids of attached files, joined by commas. */
  files: fileIds,
  isRead: oneOf(0, 1),
  /** The number of all notices that the user hasn't read. Only the reply for the newest notice has it. */
  unreadNum: number,
})
type HostelNotice = Read<typeof readNotice>

/** The time of a notice, or an empty text if it is unknown. */
export const timeOf = ({ createTime }: HostelNotice) => formatDateTime(createTime, { format: 'yyyy-MM-dd HH:mm', fallback: '' })

export const getNewestNotice = async () => await apiGet('hostel/hostelNotice/latest', readNotice) ?? null
/** Whether a notice is for everybody in the group of mills, or only for the user's park. */
export type NoticeScope = 'group' | 'park'
export const getNotices = (page: PageNumber, asked: { scope?: NoticeScope, keyword?: string }) =>
  apiGet({ url: 'hostel/hostelNotice/page', params: { ...page, ...asked } }, pageOf(readNotice))
export const getNotice = (id: string) => apiGet(path`hostel/hostelNotice/${id}`, readNotice)
export const markAsRead = (id: string) => apiGet(path`hostel/hostelNotice/read/${id}`)

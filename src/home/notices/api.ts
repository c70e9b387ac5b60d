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

/** Returns null if there is no notice. Some back ends then send an empty record. */
export async function getNewestNotice() {
  const notice = await apiGet('hostel/hostelNotice/latest', readNotice)
  return notice?.id ? notice : null
}

/** Whether a notice is for everybody in the group of mills, or only for the user's park. */
export type NoticeScope = 'group' | 'park'
export const getNotices = (page: PageNumber, asked: { scope?: NoticeScope, keyword?: string }) =>
  apiGet({ url: 'hostel/hostelNotice/page', params: { ...page, ...asked } }, pageOf(readNotice))
/** Returns null if the notice no longer exists. */
export async function getNotice(id: string) {
  const notice = await apiGet(path`hostel/hostelNotice/${id}`, readNotice)
  return notice?.id || notice?.content ? notice : null
}

export const markAsRead = (id: string) => apiGet(path`hostel/hostelNotice/read/${id}`)

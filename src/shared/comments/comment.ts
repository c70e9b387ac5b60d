import { fileIds, idAsSent, number, orElse, record, text, time, type Read } from '@/core'
/** A comment on a post or video, as the back end sends it. */
export const readComment = record({
  id: orElse(idAsSent, ''),
  name: text,
  avatar: text,
  createTime: time,
  content: text,
  /** Ids of pictures, joined by commas. */
  files: fileIds,
  likeCount: number,
  isLike: number,
  /** The name of the user to whom the comment replies. */
  replyTo: text,
})
export type Comment = Read<typeof readComment>

/** A new comment. */
export interface Reply {
  text: string
  /** Ids of pictures, joined by commas. */
  files: string
  /** The id of the comment that the new one replies to, or 0. */
  answerTo: string | number
}

/** The `status` in requests that set or remove a like or favourite. It is the state before the tap: 0 not set, 1 set. */
export const statusFor = (isSet: boolean) => isSet ? 0 : 1

/** Writes a number of likes: "999", "1.3k", "12.3w" (w is short for 10,000). */
export function likesText(count: number) {
  if (count < 1000) return String(count)
  return count < 10_000 ? `${(count / 1000).toFixed(1)}k` : `${(count / 10_000).toFixed(1)}w`
}

import { fileIds, listOf, number, record, text, textOrEmpty, time, type Read } from '@/core'

const readAnswer = record({
  reply: text,
  replyFiles: fileIds,
  replyOaAvatarUrl: text,
  updateByName: text,
  updateTime: time,
})
export type Answer = Read<typeof readAnswer>

/** A letter, as the back end sends it. */
export const readLetter = record({
  id: textOrEmpty,
  title: text,
  info: text,
  /** Ids of stored photos and videos, joined by commas. */
  infoFiles: fileIds,
  createByName: text,
  createAvatar: text,
  postName: text,
  createTime: time,
  /** 1 if there is a reply. */
  isReplyed: number,
  replies: listOf(readAnswer),
})
export type LetterRecord = Read<typeof readLetter>

import { fileIds, listOf, number, record, text, textOrEmpty, time, typedText, type Read } from '@/core'
import { field, t } from '@/texts'

const readAnswer = record({
  reply: typedText,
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
  info: typedText,
  /** Ids of stored photos and videos, joined by commas. */
  infoFiles: fileIds,
  createByName: text,
  createAvatar: text,
  postName: text,
  createTime: time,
  /** 1 if everybody can read the letter, 0 if only its recipients can. */
  isPublic: number,
  /** 1 if there is a reply. */
  isReplyed: number,
  replies: listOf(readAnswer),
})
export type LetterRecord = Read<typeof readLetter>

/** The remark that a letter isn't public. Undefined for public letters and if the back end doesn't tell. */
export const privacyOf = ({ isPublic }: LetterRecord) =>
  isPublic === 0 ? field(t('employeeVoice_module.isPublic'), t('employeeVoice_module.no')) : undefined

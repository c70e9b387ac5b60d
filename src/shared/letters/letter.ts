/** What somebody has written to those who answer, as the back end sends it. */
export interface LetterRecord {
  id: string
  title?: string | null
  info?: string | null
  /** Ids of stored photos and films, joined by commas. */
  infoFiles?: string | null
  createByName?: string | null
  createAvatar?: string | null
  postName?: string | null
  createTime?: string | null
  /** 1 once it is answered. */
  isReplyed?: number | null
  replies?: readonly Answer[] | null
}

export interface Answer {
  reply?: string | null
  replyFiles?: string | null
  replyOaAvatarUrl?: string | null
  updateByName?: string | null
  updateTime?: string | null
}

export interface NewLetter {
  title: string
  info: string
  infoFiles?: string
  /** 1 for all to read, 0 for those who answer alone. */
  isPublic?: 0 | 1
}

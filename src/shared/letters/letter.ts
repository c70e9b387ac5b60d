/** A letter, as the back end sends it. */
export interface LetterRecord {
  id: string
  title?: string | null
  info?: string | null
  /** Ids of stored photos and videos, joined by commas. */
  infoFiles?: string | null
  createByName?: string | null
  createAvatar?: string | null
  postName?: string | null
  createTime?: string | null
  /** 1 if there is a reply. */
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
  /** 1 if everybody can read it, 0 if only the office can. */
  isPublic?: 0 | 1
}

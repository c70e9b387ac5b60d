/** As the back end sends it, of a post or of a film. */
export interface Comment {
  id: string | number
  name?: string | null
  avatar?: string | null
  createTime?: string | null
  content?: string | null
  /** Ids of pictures */
  files?: string | null
  likeCount?: number | null
  isLike?: number | null
  /** Whom it answers. */
  replyTo?: string | null
}

/** What is sent. */
export interface Reply {
  text: string
  /** Ids of pictures, joined by commas */
  files: string
  /** The comment that it answers; 0 for none. */
  answerTo: string | number
}

/** "999", "1.3k", "12.3w" */
export function likesText(count: number) {
  if (count < 1000) return String(count)
  return count < 10_000 ? `${(count / 1000).toFixed(1)}k` : `${(count / 10_000).toFixed(1)}w`
}

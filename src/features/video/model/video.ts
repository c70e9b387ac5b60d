import { reactive } from 'vue'
import { formatDateTime, onSessionEnd, told } from '@/core'
import type { Mark } from '@/kit'
import { t } from '@/texts'
import { toTheme, type Theme, type ThemeRecord } from './theme'

/** As the back end sends it: of the feed, a collection, the library or the favourites, each with fields of its own. */
export type VideoRecord = Readonly<Record<string, unknown>> & { videoTheme?: ThemeRecord | null }

export interface Video {
  readonly id: string
  /** What it is about, as far as anything tells. */
  title: string
  type: string
  fileName: string
  /** undefined: not told yet */
  introduction?: string
  /** Names under which film and cover are stored. */
  film: string
  cover: string
  /** Where it lies, for a film without a stored name. */
  address: string
  seconds: number
  uploadTime: string
  /** When the user has made it a favourite, as far as a list of favourites has told. */
  keptAt?: string
  uploader: { name: string, avatar: string }
  like: Mark
  keep: Mark
  comments: number
  shares: number
  /** What numbers it within its collection; 0 for nothing. */
  order: number
  /** Its place there, as people read it. */
  number: number
  theme?: Theme | null
}

const known = new Map<string, Video>()
onSessionEnd(() => known.clear())

/** When the user's latest change of a mark arrived, in milliseconds; Infinity while it is on its way. */
const changedAt = new WeakMap<Mark, number>()

export async function whileSent<T>(mark: Mark, send: () => Promise<T>) {
  changedAt.set(mark, Infinity)
  return send().finally(() => changedAt.set(mark, performance.now()))
}

/** When the reply that is being read was asked for: marks that changed later stay as they are. */
let askedAt = Infinity

/** Asks for records and reads them as of the moment of the request. */
export async function readReply<Reply, T>(ask: () => Promise<Reply>, read: (reply: Reply) => T): Promise<T> {
  const asked = performance.now()
  const reply = await ask()
  askedAt = asked
  try {
    return read(reply)
  } finally {
    askedAt = Infinity
  }
}

/** What was seen of it since the sign-in. */
export const videoAtHand = (id: string | undefined) => id === undefined ? undefined : known.get(id)

const blank = (id: string): Video => ({
  id, title: '', type: '', fileName: '', film: '', cover: '', address: '', seconds: 0, uploadTime: '', uploader: { name: '', avatar: '' },
  like: { isSet: false, count: 0 }, keep: { isSet: false, count: 0 }, comments: 0, shares: 0, order: 0, number: 0,
})

/**
 * The same video is the same object wherever it stands: what a record brings is taken over, what it lacks stays. So a like
 * given in a collection shows in the feed and in every list.
 */
export function toVideo(record: VideoRecord): Video {
  const id = told(record, 'videoId', 'id')
  const video = known.get(id) ?? reactive(blank(id))
  known.set(id, video)

  const kind = told(record, 'videoType2', 'videoTypeName', 'fileName')
  const take = <Field extends keyof Video>(field: Field, value: Video[Field] | undefined | '') => {
    if (value !== undefined && value !== '') video[field] = value as Video[Field]
  }
  take('title', kind || video.title || t('video_module.video'))
  take('type', told(record, 'videoTypeName'))
  take('fileName', told(record, 'fileName'))
  take('film', told(record, 'saveFileName') || (/^https?:/.test(told(record, 'filePath')) ? '' : told(record, 'fileName')))
  take('address', told(record, 'filePath').match(/^https?:.*/)?.[0])
  take('cover', told(record, 'thumSaveFileName'))
  take('seconds', Number(record.videoDuration) || undefined)
  take('uploadTime', told(record, 'uploadTime') || video.uploadTime || told(record, 'createTime'))
  take('order', orderOf(record) || undefined)
  if ('videoIntroduction' in record || 'description' in record) video.introduction = told(record, 'videoIntroduction', 'description')
  const name = told(record, 'createByName')
  if (name || !video.uploader.name)
    video.uploader = { name: name || t('video_module.unknownUser'), avatar: told(record, 'oaAvatarUrl') || video.uploader.avatar }
  if ('videoTheme' in record) video.theme = record.videoTheme ? toTheme(record.videoTheme) : null
  takeCounts(video, record)
  return video
}

export type Counts = Readonly<Record<string, unknown>>

export function takeCounts(
  video: Video,
  { likeCount, collectCount, commentCount, shareCount, isLike, isLiked, isCollect, isCollected }: Counts,
) {
  takeMark(video.like, likeCount, isLike ?? isLiked)
  takeMark(video.keep, collectCount, isCollect ?? isCollected)
  if (commentCount != null) video.comments = Number(commentCount) || 0
  if (shareCount != null) video.shares = Number(shareCount) || 0
}

function takeMark(mark: Mark, count: unknown, isSet: unknown) {
  const changed = changedAt.get(mark) ?? 0
  if (changed === Infinity || changed > askedAt) return
  if (count != null) mark.count = Number(count) || 0
  if (isSet != null) mark.isSet = Number(isSet) === 1
}

const orderFields = ['orderNum', 'episodeSort', 'episodeNo', 'sortNo', 'sort', 'orderNo', 'videoOrder']

/** The first field that numbers it: back ends fill in one or another. */
const orderOf = (record: VideoRecord) =>
  orderFields.map(field => Math.floor(Number(record[field]))).find(order => Number.isFinite(order) && order > 0) ?? 0

/** Some moments come as a number: of seconds, or of milliseconds. */
export const timeText = (time: string | number | null | undefined) =>
  typeof time === 'number' ? formatDateTime(new Date(time < 1e10 ? time * 1000 : time), 'yyyy-MM-dd HH:mm:ss') : time

import { reactive } from 'vue'
import { anyRecord, flag, formatDateTime, number, onSessionEnd, record, text, told, type Read } from '@/core'
import { takeMark, type Mark } from '@/kit'
import { t } from '@/texts'
import { keepTheme, readTheme, type SentTheme, type Theme } from './theme'

export interface Video {
  readonly id: string
  /** The title to show: the type of the video or, if the back end sends none, the name of the file. */
  title: string
  type: string
  fileName: string
  /** Undefined until the introduction is loaded. */
  introduction?: string
  /** The names under which the video file and the cover picture are stored. */
  film: string
  cover: string
  /** The address of the video file, if it has no stored name. */
  address: string
  seconds: number
  uploadTime: string
  /** The time at which the user added the video to the favourites. Only the list of favourites has this time. */
  keptAt?: string
  uploader: { name: string, avatar: string }
  like: Mark
  keep: Mark
  comments: number
  shares: number
  /** Decides the order of the videos in a collection. 0 for a video without a collection. */
  order: number
  /** The place of the video in its collection, counted from 1. */
  number: number
  theme?: Theme | null
}

const known = new Map<string, Video>()
onSessionEnd(() => known.clear())

/** Returns a video if it has been loaded since the user signed in. */
export const videoAtHand = (id: string | undefined) => id === undefined ? undefined : known.get(id)

const blank = (id: string): Video => ({
  id, title: '', type: '', fileName: '', film: '', cover: '', address: '', seconds: 0, uploadTime: '', uploader: { name: '', avatar: '' },
  like: { isSet: false, count: 0 }, keep: { isSet: false, count: 0 }, comments: 0, shares: 0, order: 0, number: 0,
})

export const readCounts = record({
  likeCount: number, collectCount: number, commentCount: number, shareCount: number,
  isLike: flag, isLiked: flag, isCollect: flag, isCollected: flag,
})
type Counts = Read<typeof readCounts>

/**
 * A video as a reply describes it. The feed, collections, the library and the favourites have different fields.
 * Missing ones are undefined.
 */
export interface SentVideo {
  id: string
  /** The fields of the video that are taken as they are. */
  fields: Partial<Pick<Video, 'title' | 'type' | 'fileName' | 'film' | 'cover' | 'address' | 'seconds' | 'uploadTime' | 'order' | 'introduction'>>
  /** The time of the record. In the list of favourites, this is the time when the user added the video. */
  createTime?: string
  uploader: Partial<Video['uploader']>
  theme?: SentTheme | null
  counts: Counts
}

export function readVideo(sent: unknown): SentVideo | undefined {
  const fields = anyRecord(sent)
  if (!fields) return undefined
  const first = (...names: string[]) => told(fields, ...names) || undefined
  return {
    id: told(fields, 'videoId', 'id'),
    fields: {
      title: first('videoType2', 'videoTypeName', 'fileName'),
      type: first('videoTypeName'),
      fileName: first('fileName'),
      film: first('saveFileName'),
      address: first('filePath')?.match(/^https?:.*/)?.[0],
      cover: first('thumSaveFileName'),
      seconds: Number(fields.videoDuration) || undefined,
      uploadTime: first('uploadTime'),
      order: orderOf(fields),
      introduction: 'videoIntroduction' in fields || 'description' in fields ? told(fields, 'videoIntroduction', 'description') : undefined,
    },
    createTime: readTime(fields.createTime),
    uploader: { name: first('createByName'), avatar: first('oaAvatarUrl') },
    theme: 'videoTheme' in fields ? readTheme(fields.videoTheme) ?? null : undefined,
    counts: readCounts(fields) ?? {},
  }
}

const definedOf = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Partial<Fields>

/**
 * Writes a reply into the video's object. Each video has a single object, so a like appears in all lists at once.
 * `askedAt` is the time of the request, as `takeMark` needs it.
 */
export function keepVideo({ id, fields, createTime, uploader, theme, counts }: SentVideo, askedAt: number): Video {
  const video = known.get(id) ?? reactive(blank(id))
  known.set(id, video)
  Object.assign(video, definedOf(fields))
  video.title ||= t('video_module.video')
  video.film ||= video.address ? '' : video.fileName
  video.uploadTime ||= createTime ?? ''
  video.uploader = { name: uploader.name || video.uploader.name || t('video_module.unknownUser'), avatar: uploader.avatar || video.uploader.avatar }
  if (theme !== undefined) video.theme = theme && keepTheme(theme, askedAt)
  keepCounts(video, counts, askedAt)
  return video
}

export function keepCounts(video: Video, counts: Counts, askedAt: number) {
  takeMark(video.like, { count: counts.likeCount, isSet: counts.isLike ?? counts.isLiked }, askedAt)
  takeMark(video.keep, { count: counts.collectCount, isSet: counts.isCollect ?? counts.isCollected }, askedAt)
  video.comments = counts.commentCount ?? video.comments
  video.shares = counts.shareCount ?? video.shares
}

const orderFields = ['orderNum', 'episodeSort', 'episodeNo', 'sortNo', 'sort', 'orderNo', 'videoOrder']

/** Returns the number that sorts a video in its collection. Back ends use different fields for it. */
const orderOf = (fields: Readonly<Record<string, unknown>>) =>
  orderFields.map(name => Math.floor(Number(fields[name]))).find(order => Number.isFinite(order) && order > 0)

/** Reads a time, which may also be a number: seconds or milliseconds since 1970. */
export function readTime(sent: unknown) {
  const time = number(sent)
  return time === undefined ? text(sent) : formatDateTime(new Date(time < 1e10 ? time * 1000 : time), 'yyyy-MM-dd HH:mm:ss')
}

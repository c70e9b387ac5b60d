import { reactive } from 'vue'
import { flag, formatDateTime, number, onSessionEnd, told } from '@/core'
import { takeMark, type Mark } from '@/kit/sending'
import { t } from '@/texts'
import { readTheme, toTheme, type Theme } from './theme'

/** A video as the back end sends it. The feed, collections, the library and the favourites have different fields. */
export type VideoRecord = Readonly<Record<string, unknown>>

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

/**
 * Converts a record of the back end. Each video has a single object, which is updated with each record. So a like
 * appears in all lists at once.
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
  take('film', told(record, 'saveFileName') || video.film || (/^https?:/.test(told(record, 'filePath')) ? '' : told(record, 'fileName')))
  take('address', told(record, 'filePath').match(/^https?:.*/)?.[0])
  take('cover', told(record, 'thumSaveFileName'))
  take('seconds', Number(record.videoDuration) || undefined)
  take('uploadTime', told(record, 'uploadTime') || video.uploadTime || told(record, 'createTime'))
  take('order', orderOf(record) || undefined)
  if ('videoIntroduction' in record || 'description' in record) video.introduction = told(record, 'videoIntroduction', 'description')
  const name = told(record, 'createByName')
  if (name || !video.uploader.name)
    video.uploader = { name: name || t('video_module.unknownUser'), avatar: told(record, 'oaAvatarUrl') || video.uploader.avatar }
  if ('videoTheme' in record) {
    const theme = readTheme(record.videoTheme)
    video.theme = theme ? toTheme(theme) : null
  }
  takeCounts(video, record)
  return video
}

export type Counts = Readonly<Record<string, unknown>>

export function takeCounts(
  video: Video,
  { likeCount, collectCount, commentCount, shareCount, isLike, isLiked, isCollect, isCollected }: Counts,
) {
  takeMark(video.like, { count: number(likeCount), isSet: flag(isLike ?? isLiked) })
  takeMark(video.keep, { count: number(collectCount), isSet: flag(isCollect ?? isCollected) })
  video.comments = number(commentCount) ?? video.comments
  video.shares = number(shareCount) ?? video.shares
}

const orderFields = ['orderNum', 'episodeSort', 'episodeNo', 'sortNo', 'sort', 'orderNo', 'videoOrder']

/** Returns the number that sorts a video in its collection. Back ends use different fields for it. */
const orderOf = (record: VideoRecord) =>
  orderFields.map(field => Math.floor(Number(record[field]))).find(order => Number.isFinite(order) && order > 0) ?? 0

/** Formats a time. Numbers are seconds or milliseconds since 1970. */
export const timeText = (time: string | number | undefined) =>
  typeof time === 'number' ? formatDateTime(new Date(time < 1e10 ? time * 1000 : time), 'yyyy-MM-dd HH:mm:ss') : time

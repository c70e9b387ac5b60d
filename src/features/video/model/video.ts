import { reactive } from 'vue'
import { alsoNamed, anyRecord, firstText, flag, listOf, number, onSessionEnd, record, text, time, type Read, type Reader } from '@/core'
import { takeMark, type Mark } from '@/kit'
import { t } from '@/texts'

export interface Video {
  readonly id: string
  /** The title to show: the type of the video or, if the back end sends none, the name of the file. */
  title: string
  type: string
  fileName: string
  /** Undefined until the introduction is loaded. */
  introduction?: string
  /** The names under which the video file and the cover picture are stored. Some replies have the address of the cover. */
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

/** Reads whether the user has marked a video: 1 means yes, all other codes mean no. In lists, null means that it isn't known. */
const mark: Reader<boolean | undefined> = sent => sent == null ? undefined : flag(sent) ?? false

const readCounts = record({
  likeCount: number, collectCount: number, commentCount: number, shareCount: number,
  isLike: alsoNamed(mark, 'isLiked'), isCollect: alsoNamed(mark, 'isCollected'),
})
type Counts = Read<typeof readCounts>

/** Reads the counts of a single video. Here null means that the user hasn't marked it. */
export function readOwnCounts(sent: unknown): Counts | undefined {
  const [counts, fields] = [readCounts(sent), anyRecord(sent)]
  return counts && {
    ...counts,
    isLike: fields?.isLike === null ? counts.isLike ?? false : counts.isLike,
    isCollect: fields?.isCollect === null ? counts.isCollect ?? false : counts.isCollect,
  }
}

/**
 * A video as a reply describes it. The feed, collections, the library and the favourites have different fields.
 * Missing ones are undefined.
 */
interface SentVideo {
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
  const first = (...names: string[]) => firstText(fields, ...names) || undefined
  return {
    id: firstText(fields, 'videoId', 'id', 'saveFileName', 'fileName'),
    fields: {
      title: first('videoType2', 'videoTypeName', 'fileName'),
      type: first('videoTypeName'),
      fileName: first('fileName'),
      film: first('saveFileName'),
      address: first('filePath')?.match(/^https?:.*/)?.[0],
      cover: first('thumSaveFileName', 'poster'),
      seconds: Number(fields.videoDuration) || undefined,
      uploadTime: time(first('uploadTime')),
      order: orderOf(fields),
      introduction: 'videoIntroduction' in fields || 'description' in fields ? firstText(fields, 'videoIntroduction', 'description') : undefined,
    },
    createTime: time(fields.createTime),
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
  takeMark(video.like, { count: counts.likeCount, isSet: counts.isLike }, askedAt)
  takeMark(video.keep, { count: counts.collectCount, isSet: counts.isCollect }, askedAt)
  video.comments = counts.commentCount ?? video.comments
  video.shares = counts.shareCount ?? video.shares
}

const orderFields = ['orderNum', 'episodeSort', 'episodeNo', 'sortNo', 'sort', 'orderNo', 'videoOrder']

/** Returns the number that sorts a video in its collection. Back ends use different fields for it. */
const orderOf = (fields: Readonly<Record<string, unknown>>) =>
  orderFields.map(name => Math.floor(Number(fields[name]))).find(order => Number.isFinite(order) && order > 0)

export const readTheme = record({
  id: text,
  name: text,
  videoCount: number,
  videoFiles: listOf(readVideo),
  updateTime: time,
  thumSaveFileName: alsoNamed(text, 'poster'),
})
type SentTheme = Read<typeof readTheme>

/** A collection of videos, such as a course. */
export interface Theme {
  readonly id: string
  name: string
  count: number
  /** The videos in their order. Undefined until they are loaded. */
  episodes?: Video[]
  updateTime: string
  cover: string
}

const knownThemes = new Map<string, Theme>()
onSessionEnd(() => knownThemes.clear())

export const themeAtHand = (id: string | undefined) => id === undefined ? undefined : knownThemes.get(id)

/** Writes a reply into the object of the collection. Without an id, its name identifies it. `askedAt` is the time of the request. */
export function keepTheme(sent: SentTheme, askedAt: number): Theme {
  const id = sent.id || sent.name || ''
  const theme = knownThemes.get(id) ?? reactive<Theme>({ id, name: '', count: 0, updateTime: '', cover: '' })
  knownThemes.set(id, theme)
  theme.name = sent.name || theme.name || t('video_module.videoCollection')
  theme.updateTime = sent.updateTime || theme.updateTime
  theme.cover = sent.thumSaveFileName || theme.cover
  if (sent.videoFiles) theme.episodes = inOrder(sent.videoFiles.map(video => keepVideo(video, askedAt)))
  theme.count = sent.videoCount || theme.episodes?.length || 0
  for (const [place, episode] of (theme.episodes ?? []).entries()) Object.assign(episode, { theme, number: episode.order || place + 1 })
  return theme
}

/** Sorts the videos of a collection by their number. Videos without a number come last. */
export const inOrder = <Episode extends Pick<Video, 'order'>>(episodes: readonly Episode[]) =>
  [...episodes].sort((a, b) => (a.order || Infinity) - (b.order || Infinity) || 0)

const rangeSize = 4

/** Divides the videos of a collection into ranges such as "1-4集" or "第13集", each with the index of its first video. */
export const rangesOf = (episodes: readonly unknown[]) =>
  Array.from({ length: Math.ceil(episodes.length / rangeSize) }, (_, range) => {
    const start = range * rangeSize
    const end = Math.min(start + rangeSize, episodes.length)
    const label = end - start > 1 ? t('video_module.episodeRange', { from: start + 1, to: end }) : t('video_module.episode', { n: end })
    return { start, end, label }
  })

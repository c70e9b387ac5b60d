import { apiBaseUrl, apiGet, apiPost, path, rowsOf, told, type Rows } from '@/core'
import { remember, type Page, type PageNumber } from '@/kit'
import type { Comment, Reply } from '@/shared/comments'
import { themeAtHand, toTheme, type Theme, type ThemeRecord } from './model/theme'
import { takeCounts, timeText, readReply, toVideo, whileSent, type Counts, type Video, type VideoRecord } from './model/video'

interface PageReply<Row> { records?: Row[] | null, total?: number | string | null, current?: number | null, size?: number | null }

/** Reads a page that stands in the reply or in its `data`. Without a total, a full page means that there is another one. */
function pageOf<Row>(reply: PageReply<Row> & { data?: PageReply<Row> | null } | null, { current, size }: PageNumber): Page<Row> {
  const page = Array.isArray(reply?.records) ? reply : reply?.data
  const records = page?.records ?? []
  return { records, total: Number(page?.total) || (current - 1) * size + records.length + (records.length >= size ? 1 : 0) }
}

async function getPage<Row>(url: string, page: PageNumber, params = {}) {
  return pageOf(await apiGet<PageReply<Row>>({ url, params: { ...params, ...page } }), page)
}

const read = <Record, Row>(ask: () => Promise<Page<Record>>, rowOf: (record: Record) => Row): Promise<Page<Row>> =>
  readReply(ask, ({ records, total }) => ({ records: records.map(rowOf), total }))

/** Filters of a list of videos or collections. */
export type Filter = Readonly<
  Partial<Record<'name' | 'videoBrandName' | 'videoTypeName' | 'workProcedureName' | 'deviceName' | 'startTime' | 'endTime', string>>
>

export const findVideos = (page: PageNumber, filter?: Filter | true) =>
  read(() => getPage<VideoRecord>('mesmultidata/ZELVideoFile/page', page, filter === true ? {} : filter), toVideo)
/** The episodes are left out: this endpoint may send an empty list. `getTheme` returns them. */
export const findThemes = (page: PageNumber, filter?: Filter) =>
  read(() => getPage<ThemeRecord>('mesmultidata/ZELVideoTheme/page', page, filter), theme => toTheme({ ...theme, videoFiles: null }))

/** A collection with its episodes. */
export async function getTheme(id: string): Promise<Theme> {
  const theme = themeAtHand(id)
  if (theme?.episodes?.length && theme.episodes.length >= theme.count) return theme
  return readReply(
    () => apiGet<ThemeRecord | null>(path`mesmultidata/ZELVideoTheme/${id}`),
    reply => toTheme({ ...reply, videoFiles: reply?.videoFiles ?? [], id }),
  )
}

/** Adds the introduction and the collection of a favourite, which the list of favourites lacks. */
export async function complete(video: Video) {
  if (video.introduction === undefined || video.theme === undefined) await findVideos({ current: 1, size: 10 }, { name: video.fileName })
}

const optionsOf = (url: string, ...names: string[]) =>
  remember(async () => {
    const rows = rowsOf(await apiGet<Rows<string | Record<string, unknown>>>(`mesmultidata/ZELVideoFile/${url}`))
    return [
      ...new Set(rows.map(row => (typeof row === 'string' ? row.trim() : told(row, ...names, 'name', 'label', 'dictLabel', 'value')))),
    ].filter(Boolean)
  })
export const getBrands = optionsOf('getVideoBrand', 'videoBrandName', 'brandName')
export const getTypes = optionsOf('getVideoType', 'videoTypeName')
export const getProcesses = optionsOf('getWorkProcedure', 'workProcedureName')

/** The current address of a stored film or cover. */
export async function getAddress(storedName: string) {
  const reply = await apiPost<string | { url?: string } | null>({ url: 'admin/esbconnect/getFileUrl', params: { fileName: storedName } })
  const address = (typeof reply === 'string' ? reply : reply?.url) ?? ''
  return address.startsWith('/') ? apiBaseUrl + address : address
}

const getCounts = async (id: string) => {
  const reply = await apiGet<Counts & { data?: Counts }>(path`admin/videoCount/${id}`)
  return reply?.data ?? reply ?? {}
}
export const renewCounts = (video: Video) => readReply(() => getCounts(video.id), counts => takeCounts(video, counts))

/** `status` is the state before the tap. */
const statusFor = (isSet: boolean) => isSet ? 0 : 1
export const markLike = ({ id, like }: Video, isSet: boolean) =>
  whileSent(like, () => apiPost({ url: 'admin/videoLike', data: { videoId: id, status: statusFor(isSet) } }))
export const markKeep = ({ id, keep }: Video, isSet: boolean) =>
  whileSent(keep, () => apiPost({ url: 'admin/videoCollect', data: { videoId: id, status: statusFor(isSet) } }))
export const isLiked = async ({ id }: Video, isSet: boolean) => (Number((await getCounts(id)).isLike) === 1) === isSet
export const isKept = async ({ id }: Video, isSet: boolean) => (Number((await getCounts(id)).isCollect) === 1) === isSet

const getFavourites = (page: PageNumber) => read(() => getPage<VideoRecord>('admin/videoCollect/page', page), toFavourite)
/** `createTime` is the time of the favourite, not of the film. */
function toFavourite({ createTime, ...record }: VideoRecord) {
  const video = toVideo({ ...record, isCollect: 1 })
  video.keptAt = timeText(createTime as string | number | null | undefined) ?? ''
  return video
}

/** The back end can't search favourites. With a keyword the whole list is loaded, and the hits form one page. */
export async function findFavourites(page: PageNumber, keyword: string | undefined): Promise<Page<Video>> {
  if (!keyword) return getFavourites(page)
  const all: Video[] = []
  for (let current = 1; ; current++) {
    const { records, total } = await getFavourites({ current, size: 100 })
    all.push(...records)
    if (!records.length || current * 100 >= total) break
  }
  const isHit = ({ title, type, uploader }: Video) =>
    [title, type, uploader.name].some(text => text.toLowerCase().includes(keyword.toLowerCase()))
  const records = all.filter(isHit)
  return { records, total: records.length }
}

export async function findComments({ id }: Video, page: PageNumber): Promise<Page<Comment>> {
  const found = await getPage<Comment & { createTime?: string | number }>('admin/videoComment/page', page, { videoId: id, parentId: 0 })
  return { ...found, records: found.records.map(comment => ({ ...comment, createTime: timeText(comment.createTime) })) }
}
export async function sendComment({ id }: Video, { text, files, answerTo }: Reply) {
  const reply = await apiPost({ url: 'admin/videoComment', data: { videoId: id, parentId: answerTo, content: text, files } })
  if (!reply) throw new Error()
}
export const likeComment = (commentId: Comment['id'], isSet: boolean) =>
  apiPost({ url: 'admin/videoCommentLike', data: { commentId, status: statusFor(isSet) } })

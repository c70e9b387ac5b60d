import { anyRecord, apiGet, apiPost, contentOf, firstText, listOf, onBackEnd, pageOf, path, record, text, type Reader } from '@/core'
import { getAllRows, remember, whileSent, type Page, type PageNumber } from '@/kit'
import { readComment, statusFor, type Comment, type Reply } from '@/shared/comments'
import { asSent, t } from '@/texts'
import {
  keepCounts, keepTheme, keepVideo, readOwnCounts, readTheme, readVideo, themeAtHand, type Theme, type Video,
} from './model/video'

const getPage = <Row>(url: string, page: PageNumber, readRow: Reader<Row>, params = {}): Promise<Page<NonNullable<Row>>> =>
  apiGet({ url, params: { ...params, ...page } }, pageOf(readRow))

/** Requests a page of records, and writes each into its object with `keep`, which gets the time of the request. */
async function keepPage<Sent, Row>(ask: () => Promise<Page<Sent>>, keep: (sent: Sent, askedAt: number) => Row): Promise<Page<Row>> {
  const askedAt = performance.now()
  const page = await ask()
  return { ...page, records: page.records.map(sent => keep(sent, askedAt)) }
}

export type Filter = Readonly<
  Partial<Record<'name' | 'videoBrandName' | 'videoTypeName' | 'workProcedureName' | 'deviceName' | 'startTime' | 'endTime', string>>
>

export const findVideos = (page: PageNumber, filter?: Filter | true) =>
  keepPage(() => getPage('mesmultidata/ZELVideoFile/page', page, readVideo, filter === true ? {} : filter), keepVideo)
/**
 * Returns collections without their episodes, since this endpoint may send an empty list of them. `getTheme` loads
 * the episodes later. Collections without an id keep theirs, since `getTheme` needs the id.
 */
export const findThemes = (page: PageNumber, filter?: Filter) =>
  keepPage(
    () => getPage('mesmultidata/ZELVideoTheme/page', page, readTheme, filter),
    (theme, askedAt) => keepTheme({ ...theme, videoFiles: theme.id ? undefined : theme.videoFiles }, askedAt),
  )

/** Returns a collection with its episodes. */
export async function getTheme(id: string): Promise<Theme> {
  const theme = themeAtHand(id)
  if (theme?.episodes?.length && theme.episodes.length >= theme.count) return theme
  const askedAt = performance.now()
  const reply = await apiGet(path`mesmultidata/ZELVideoTheme/${id}`, contentOf(readTheme))
  return keepTheme({ ...reply, videoFiles: reply?.videoFiles ?? [], id }, askedAt)
}

/** Adds the introduction and the collection to a favourite video, since the list of favourites lacks them. */
export async function addMissingDetails(video: Video) {
  if (video.introduction === undefined || video.theme === undefined) await findVideos({ current: 1, size: 10 }, { name: video.fileName })
}

const optionsOf = (url: string, ...names: string[]) =>
  remember(async () => {
    const readOption = (sent: unknown) => text(sent) ?? firstText(anyRecord(sent) ?? {}, ...names, 'name', 'label', 'dictLabel', 'value')
    const options = await apiGet(`mesmultidata/ZELVideoFile/${url}`, listOf(readOption))
    return [...new Set(options)].filter(option => option && option !== asSent('全部')) // The app offers this one itself.
  })
export const getBrands = optionsOf('getVideoBrand', 'videoBrandName', 'brandName')
export const getTypes = optionsOf('getVideoType', 'videoTypeName')
export const getProcesses = optionsOf('getWorkProcedure', 'workProcedureName')

/** Returns the current address of a stored video or cover picture. An address in place of the name stays as it is. */
export async function getAddress(storedName: string) {
  if (/^(https?:|\/)/.test(storedName)) return onBackEnd(storedName)
  const readAddress = (sent: unknown) => text(sent) ?? record({ url: text })(sent)?.url ?? ''
  const address = await apiPost({ url: 'admin/esbconnect/getFileUrl', params: { fileName: storedName }, changesData: false }, readAddress)
  return onBackEnd(address)
}

const getCounts = async (id: string) => await apiGet(path`admin/videoCount/${id}`, contentOf(readOwnCounts)) ?? {}
export async function renewCounts(video: Video) {
  const askedAt = performance.now()
  keepCounts(video, await getCounts(video.id), askedAt)
}

export const markLike = ({ id, like }: Video, isSet: boolean) =>
  whileSent(like, () => apiPost({ url: 'admin/videoLike', data: { videoId: id, status: statusFor(isSet) } }))
export const markKeep = ({ id, keep }: Video, isSet: boolean) =>
  whileSent(keep, () => apiPost({ url: 'admin/videoCollect', data: { videoId: id, status: statusFor(isSet) } }))

// Some back ends leave out the marks that aren't set.
export async function isLiked({ id }: Video, isSet: boolean) {
  const { isLike = false } = await getCounts(id)
  return isLike === isSet
}
export async function isKept({ id }: Video, isSet: boolean) {
  const { isCollect = false } = await getCounts(id)
  return isCollect === isSet
}

const getFavourites = (page: PageNumber) =>
  keepPage(() => getPage('admin/videoCollect/page', page, readVideo), ({ createTime = '', counts, ...sent }, askedAt) =>
    Object.assign(keepVideo({ ...sent, counts: { ...counts, isCollect: true } }, askedAt), { keptAt: createTime }))

/**
 * Returns a page of the favourites. The back end can't search them, so with a keyword all favourites are loaded, and
 * the matching ones form a single page.
 */
export async function findFavourites(page: PageNumber, keyword: string | undefined): Promise<Page<Video>> {
  if (!keyword) return getFavourites(page)
  const isHit = ({ title, type, uploader }: Video) =>
    [title, type, uploader.name].some(text => text.toLowerCase().includes(keyword.toLowerCase()))
  const records = (await getAllRows(getFavourites, 20)).filter(isHit)
  return { records, total: records.length }
}

export const findComments = ({ id }: Video, page: PageNumber): Promise<Page<Comment>> =>
  getPage('admin/videoComment/page', page, readComment, { videoId: id, parentId: 0 })
export async function sendComment({ id }: Video, { text, files, answerTo }: Reply) {
  const reply = await apiPost({ url: 'admin/videoComment', data: { videoId: id, parentId: answerTo, content: text, files } })
  // An empty reply doesn't tell whether the comment was stored. It is then looked for.
  if (!reply) throw Object.assign(new Error(t('video_module.commentFailed')), { $mayHaveArrived: true })
}
export const likeComment = (commentId: Comment['id'], isSet: boolean) =>
  apiPost({ url: 'admin/videoCommentLike', data: { commentId, status: statusFor(isSet) } })

/*
 * Talks to the back end about posts, comments and shifts. Lists for display pass through
 * findPosts, which replaces the like and favourite numbers of each post by mark objects shared by
 * id. The checks findEqualPosts, isMarked and isDeleted read raw answers through getPosts instead
 * and leave the marks alone. isMarked and isDeleted throw when the page they have read can't
 * settle the question. The marks last until the session ends, so that one user's likes don't reach
 * the next.
 */
import dayjs from 'dayjs'
import { reactive } from 'vue'
import {
  apiDelete, apiGet, apiPost, flag, formatDateTime, listOf, number, onSessionEnd, pageOf, path, record, type Read,
} from '@/core'
import { agreesWith, isFollowed, keysOf, takeMark, whileSent, type Page, type PageNumber } from '@/kit'
import { readComment, statusFor, type Reply } from '@/shared/comments'
import { now } from '@/platform'
import { readPost, readShift, swapContent, type Board, type Post, type Shift, type Swap } from './model'

/** The likes and favourites of each post, shared by all lists. So a like given in one list shows in the others. */
const marks = new Map<string, Pick<Post, 'like' | 'favourite'>>()
onSessionEnd(() => marks.clear())

/**
 * Until the session ends, returns the same reactive object for an id, so a change to it shows in
 * all posts that hold it. An unknown id starts with unset marks, which toPost then fills.
 */
function marksOf(id: string) {
  const known = marks.get(id) ?? reactive({ like: { isSet: false, count: 0 }, favourite: { isSet: false, count: 0 } })
  marks.set(id, known)
  return known
}

const readSentPost = record({ ...readPost.fields, likeCount: number, isLike: flag, collectCount: number, isCollect: flag })
type SentPost = Read<typeof readSentPost>

function toPost({ likeCount, isLike, collectCount, isCollect, ...post }: SentPost, askedAt: number): Post {
  const { like, favourite } = marksOf(post.id)
  takeMark(like, { isSet: isLike, count: likeCount }, askedAt)
  takeMark(favourite, { isSet: isCollect, count: collectCount }, askedAt)
  return { ...post, like, favourite }
}

type PostsAsked = { board: Board | 'hot' } | { mine: 'published' | 'commented' | 'favorited' }

const getPosts = (page: PageNumber, asked: PostsAsked & { keyword?: string }) =>
  apiGet({ url: 'forum/post/page', params: { ...page, ...asked } }, pageOf(readSentPost))

export async function findPosts(page: PageNumber, asked: PostsAsked & { keyword?: string }): Promise<Page<Post>> {
  // Taken before the request, since takeMark has to tell whether the answer is older than a tap. A
  // list asked for before a like must not turn the like back.
  const askedAt = performance.now()
  const found = await getPosts(page, asked)
  return { ...found, records: found.records.map(post => toPost(post, askedAt)) }
}

export interface NewPost {
  board: Board
  content: string
  files: string
  swap?: Swap
}

/**
 * A swap's text is built from its fields and replaces the typed content. Both publish and
 * findEqualPosts use this, so a stored request is compared with the text that was sent.
 */
const contentOf = ({ content, swap }: NewPost) => swap ? swapContent(swap) : content

export const publish = (post: NewPost) => apiPost({ url: 'forum/post', data: { ...post, content: contentOf(post) } })

export async function findEqualPosts(post: NewPost) {
  const { records } = await getPosts({ current: 1, size: 10 }, { mine: 'published' })
  return keysOf(records.filter(agreesWith({ board: post.board, content: contentOf(post), files: post.files })))
}

export const deletePost = (id: string) => apiDelete({ url: path`forum/post/${id}` })

export const likePost = ({ id, like }: Post, isSet: boolean) =>
  whileSent(like, () => apiPost({ url: 'forum/postLike', data: { postId: id, status: statusFor(isSet) } }))
export const keepPost = ({ id, favourite }: Post, isSet: boolean) =>
  whileSent(favourite, () => apiPost({ url: 'forum/postCollect', data: { postId: id, status: statusFor(isSet) } }))

/**
 * Whether the back end has stored a like or favourite. No request returns a single post, so the post is found by a
 * search for its text.
 */
export async function isMarked({ id, board, content, swap }: Post, mark: 'like' | 'favourite', isSet: boolean) {
  // A swap is searched by its reason, as its content is a text of several lines built by
  // swapContent. An empty text becomes undefined, so the search has no keyword.
  const keyword = (swap?.reason ?? content) || undefined
  const { records } = await getPosts({ current: 1, size: 100 }, { board: board ?? 'hot', keyword })
  const post = records.find(post => post.id === id)
  // A post missing among these 100 may still exist, so the answer is unknown rather than false.
  if (!post) throw new Error()
  return (mark === 'like' ? post.isLike : post.isCollect) === isSet
}

export async function isDeleted({ id }: Post) {
  const page = { current: 1, size: 100 }
  const posts = await getPosts(page, { mine: 'published' })
  // With more pages to come, the post could stand on one of them, and its absence here would prove
  // nothing.
  if (isFollowed(posts, page)) throw new Error()
  return posts.records.every(post => post.id !== id)
}

export const findComments = (postId: string, page: PageNumber) =>
  apiGet({ url: 'forum/postComment/page', params: { postId, parentId: 0, ...page } }, pageOf(readComment))

export const comment = (postId: string, { text, files, answerTo }: Reply) =>
  apiPost({ url: 'forum/postComment', data: { postId, parentId: answerTo, content: text, files } })

/** Adds the end of a shift if the back end leaves it out. */
const withEnd = (shift: Shift): Shift => ({
  ...shift,
  planEndTimeX: shift.planEndTimeX || formatDateTime(dayjs(shift.planStartTimeX).add(12, 'hour').toDate(), 'yyyy-MM-dd HH:mm:ss'),
})

/** Returns the user's shifts in this month and the next that haven't begun. */
export async function getShiftsToCome(): Promise<Shift[]> {
  const months = [0, 1].map(later => dayjs(now()).startOf('month').add(later, 'month').format('YYYY-MM'))
  const shifts = await Promise.all(
    months.map(yearMonth => apiGet({ url: 'mesmultidata/ZelShiftSchedule/month/list', params: { yearMonth } }, listOf(readShift))),
  )
  // A month without a list counts as empty. A shift without a start is dropped too, because an
  // invalid date is after nothing, so withEnd adds its twelve hours to valid starts only.
  return shifts.flatMap(month => month ?? []).filter(({ planStartTimeX }) => dayjs(planStartTimeX).isAfter(now())).map(withEnd)
}

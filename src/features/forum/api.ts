import dayjs from 'dayjs'
import { apiDelete, apiGet, apiPost, path } from '@/core'
import type { Page, PageNumber } from '@/kit'
import type { Comment, Reply } from '@/shared/comments'
import { now } from '@/platform'
import { swapContent, type Board, type Post, type Shift, type Swap } from './model'

interface Counts { likeCount: number, isLike: number, collectCount: number, isCollect: number }

type PostsAsked = { board: Board | 'hot' } | { mine: 'published' | 'commented' | 'favorited' }

export async function findPosts(page: PageNumber, asked: PostsAsked & { keyword?: string }): Promise<Page<Post>> {
  const { records, total } = await apiGet<Page<Omit<Post, 'like' | 'favourite'> & Counts>>({
    url: 'forum/post/page',
    params: { ...page, ...asked },
  })
  return {
    total,
    records: records.map(({ likeCount, isLike, collectCount, isCollect, ...post }) => ({
      ...post,
      like: { isSet: isLike === 1, count: likeCount },
      favourite: { isSet: isCollect === 1, count: collectCount },
    })),
  }
}

export interface NewPost {
  board: Board
  content: string
  files: string
  swap?: Swap
}

const contentOf = ({ content, swap }: NewPost) => swap ? swapContent(swap) : content

export const publish = (post: NewPost) => apiPost({ url: 'forum/post', data: { ...post, content: contentOf(post) } })

export async function findEqualPosts(post: NewPost) {
  const { records } = await findPosts({ current: 1, size: 10 }, { mine: 'published' })
  return records
    .filter(({ board, content, files }) => board === post.board && content === contentOf(post).trim() && (files ?? '') === post.files)
    .map(({ id }) => id)
}

export const deletePost = (id: string) => apiDelete({ url: path`forum/post/${id}` })

/** `status` is the state before the tap. */
export const likePost = (postId: string, isSet: boolean) => apiPost({ url: 'forum/postLike', data: { postId, status: isSet ? 0 : 1 } })
export const keepPost = (postId: string, isSet: boolean) => apiPost({ url: 'forum/postCollect', data: { postId, status: isSet ? 0 : 1 } })

/** Whether a post is marked. The back end can't return a single post, so it is searched by its words. */
export async function isMarked({ id, board, content, swap }: Post, mark: 'like' | 'favourite', isSet: boolean) {
  const { records } = await findPosts({ current: 1, size: 100 }, { board, keyword: (swap?.reason ?? content) || undefined })
  const post = records.find(post => post.id === id)
  if (!post) throw new Error()
  return post[mark].isSet === isSet
}

export async function isDeleted({ id }: Post) {
  const { records, total } = await findPosts({ current: 1, size: 100 }, { mine: 'published' })
  if (total > records.length) throw new Error()
  return records.every(post => post.id !== id)
}

export const findComments = (postId: string, page: PageNumber) =>
  apiGet<Page<Comment>>({ url: 'forum/postComment/page', params: { postId, parentId: 0, ...page } })

export const comment = (postId: string, { text, files, answerTo }: Reply) =>
  apiPost({ url: 'forum/postComment', data: { postId, parentId: answerTo, content: text, files } })

/** The user's remaining shifts of this month and the next. */
export async function getShiftsToCome(): Promise<Shift[]> {
  const months = [0, 1].map(later => dayjs(now()).startOf('month').add(later, 'month').format('YYYY-MM'))
  const shifts = await Promise.all(
    months.map(yearMonth => apiGet<Shift[] | null>({ url: 'mesmultidata/ZelShiftSchedule/month/list', params: { yearMonth } })),
  )
  return shifts.flatMap(month => month ?? []).filter(({ planStartTimeX }) => dayjs(planStartTimeX).isAfter(now()))
}

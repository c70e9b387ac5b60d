/*
 * Runs the forum: listing, searching, publishing and deleting posts, and the reactions and
 * comments on them. A page request picks posts in listFor, narrows them by keyword and turns them
 * into rows for the reader. What a row reveals depends on whether the writer's account is closed,
 * and the search has to follow the same rule. Reactions and comments look the post up with postOf
 * and leave the rest to the remarks functions.
 */
import { writeTime } from '../clock'
import { chosen, endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import { boards, hotPosts, type Post, postOf, posts, publish, readSwap, type Swap } from '../world/forum/posts'
import { type Person, signatureOf } from '../world/people/people'
import { commentsFor, countsOf, setFavourite, setLike, takeComment } from '../world/remarks/remarks'
import { endOfWork } from '../world/shifts/shifts'

const maxFiles = 9

const own: Record<string, (post: Post, user: Person) => boolean> = {
  published: (post, user) => post.writer === user,
  commented: (post, user) => post.comments.some(({ writer }) => writer === user),
  favorited: (post, user) => post.keptBy.has(user),
}

function listFor(world: World, user: Person, { board, mine }: Record<string, string | undefined>) {
  // A value in mine takes precedence, and board is then ignored.
  if (mine) return posts(world).filter(post => (own[mine] ?? refuse('请求参数无效'))(post, user))
  if (board === 'hot') return hotPosts(world)
  const chosenBoard = chosen(board, ...boards)
  return posts(world).filter(post => post.board === chosenBoard)
}

/** The text of a post. Offers of a shift name their writer in it, so only their reason stays once the account is closed. */
const contentOf = ({ content, writer, swap }: Post) => swap && writer.hasLeft ? swap.reason : content

/** Searches only what readers see, so that a search by name or phone number doesn't find the posts of a closed account. */
const matchesKeyword = (post: Post, keyword: string) =>
  [contentOf(post), signatureOf(post.writer).name, post.swap?.reason].some(text => text?.includes(keyword))

function postRow(post: Post, reader: Person) {
  const { id, board, writer, at, files, swap } = post
  const { name, avatar } = signatureOf(writer)
  return {
    id, board, files,
    content: contentOf(post),
    createBy: writer.hasLeft ? '' : writer.userId,
    createByName: name,
    oaAvatarUrl: avatar,
    postName: writer.post.name,
    createTime: writeTime(at),
    ...countsOf(post, reader),
    swap: swap && !writer.hasLeft ? swapRow(writer, swap) : undefined,
  }
}

/**
 * Includes the writer's phone and work number without checking hasLeft, so callers must do that
 * first, as postRow does. The plan times span the whole shift, while startTime and endTime come
 * from the swap itself.
 */
const swapRow = (writer: Person, { shift, part, start, end, reason }: Swap) => ({
  part, reason,
  jobNumber: writer.workCode,
  factoryName: writer.factory.factoryName,
  postName: writer.post.name,
  phone: writer.phone,
  shiftCodeName: shift.name,
  planStartTimeX: writeTime(shift.start),
  planEndTimeX: writeTime(endOfWork(shift)),
  startTime: writeTime(start),
  endTime: writeTime(end),
})

export default endpoints({
  'GET forum/post/page': ({ world, user, query }) =>
    pageOf(listFor(world, user, query).filter(post => matchesKeyword(post, query.keyword ?? '')), query, post => postRow(post, user)),

  'POST forum/post': ({ world, user, body }) => {
    const board = chosen(body.board, ...boards)
    const content = String(body.content ?? '').trim()
    const files = String(body.files ?? '')
    // Files arrive as one comma-separated string. Nine names give nine parts and pass, ten are
    // refused. An empty string still gives one part, so a post without files passes.
    if (files.split(',').length > maxFiles) refuse(`最多上传${maxFiles}个文件`)
    // Swap data sent for another board is dropped.
    const swap = board === 'shiftHelp' ? readSwap(world, user, body.swap ?? {}) : undefined
    if (!content && !files) refuse('请输入帖子内容')
    return publish(world, { board, writer: user, content, files, swap })
  },

  'DELETE forum/post/{id}': ({ world, user, params }) => {
    const post = postOf(world, params.id)
    if (post.writer !== user) refuse('您只能删除自己的帖子')
    // Relies on postOf returning the stored object itself: indexOf would give -1 for a copy, and
    // splice would then remove the last post.
    posts(world).splice(posts(world).indexOf(post), 1)
  },

  'POST forum/postLike': ({ world, user, body }) => setLike(postOf(world, body.postId), user, body.status),
  'POST forum/postCollect': ({ world, user, body }) => setFavourite(world, postOf(world, body.postId), user, body.status),
  'GET forum/postComment/page': ({ world, user, query }) => commentsFor(postOf(world, query.postId), user, query),
  'POST forum/postComment': ({ world, user, body }) => takeComment(world, postOf(world, body.postId), user, body),
})

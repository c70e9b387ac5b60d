import { writeTime } from '../../clock'
import { chosen, refuse } from '../../endpoints'
import { pageOf } from '../../lists'
import { defineEntity, type World } from '../../world'
import { files } from '../app/files'
import { signatureOf, type Person } from '../people/people'

/** Likes, favourites and comments on a post or a film. */
export interface Remarks {
  likedBy: Set<Person>
  /** The people who have the post or film among their favourites, with the time at which they added it. */
  keptBy: Map<Person, Date>
  /** Comments in the order of writing, the oldest first. */
  comments: Comment[]
}

interface Comment {
  id: string
  writer: Person
  at: Date
  content: string
  /** Ids of the attached pictures, joined by commas. */
  files: string
  answers?: Comment
  likedBy: Set<Person>
}

const maxPictures = 3

const numbers = defineEntity(() => ({ latest: 80_000 }))

export function comment(world: World, { comments }: Remarks, written: Omit<Comment, 'id' | 'likedBy'>) {
  const added: Comment = { ...written, id: String(++numbers(world).latest), likedBy: new Set() }
  comments.push(added)
  return added
}

/** Adds the comment that a user has sent. `parentId` is the id of the comment that it replies to, or 0. */
export function takeComment(world: World, remarks: Remarks, writer: Person, sent: Record<string, unknown>) {
  const content = String(sent.content ?? '').trim()
  const pictures = String(sent.files ?? '').split(',').filter(Boolean)
  if (!content && !pictures.length) refuse('请输入评论内容或选择图片')
  if (pictures.length > maxPictures) refuse(`最多上传${maxPictures}张图片`)
  if (!pictures.every(id => files(world).get(id)?.type === '10')) refuse('图片不存在')
  const answers = Number(sent.parentId) ? remarks.comments.find(({ id }) => id === String(sent.parentId)) ?? refuse('该评论已删除') : undefined
  return commentRow(comment(world, remarks, { writer, at: world.now(), content, files: pictures.join(), answers }), writer)
}

/**
 * Whether a like or favourite is set after the user's tap. `status` is the state before the tap, so a repeated
 * request changes nothing.
 */
const isSet = (status: unknown) => chosen(Number(status), 0, 1) === 0

export function setLike({ likedBy }: Pick<Remarks, 'likedBy'>, person: Person, status: unknown) {
  if (isSet(status)) likedBy.add(person)
  else likedBy.delete(person)
}

export function setFavourite(world: World, { keptBy }: Remarks, person: Person, status: unknown) {
  if (!isSet(status)) keptBy.delete(person)
  else if (!keptBy.has(person)) keptBy.set(person, world.now())
}

export const countsOf = ({ likedBy, keptBy, comments }: Remarks, reader: Person) => ({
  likeCount: likedBy.size,
  commentCount: comments.length,
  collectCount: keptBy.size,
  isLike: likedBy.has(reader) ? 1 : 0,
  isCollect: keptBy.has(reader) ? 1 : 0,
})

const commentRow = ({ id, writer, at, content, files, answers, likedBy }: Comment, reader: Person) => ({
  id, content, files,
  ...signatureOf(writer),
  createTime: writeTime(at),
  replyTo: answers && signatureOf(answers.writer).name,
  likeCount: likedBy.size,
  isLike: likedBy.has(reader) ? 1 : 0,
})

/** A page of the comments on a post or film, newest first. */
export const commentsFor = ({ comments }: Remarks, reader: Person, query: Record<string, string | undefined>) =>
  pageOf(comments.toReversed(), query, comment => commentRow(comment, reader))

import { writeTime } from '../../clock'
import { refuse } from '../../endpoints'
import { pageOf } from '../../page'
import { defineEntity, type World } from '../../world'
import { files } from '../files'
import { signatureOf, type Person } from '../people'

/** What people make of something that all can see, such as a post or a film. */
export interface Remarks {
  likedBy: Set<Person>
  keptBy: Set<Person>
  /** The newest last. */
  comments: Comment[]
}

export interface Comment {
  id: string
  writer: Person
  at: Date
  content: string
  /** Ids of pictures, joined by commas. */
  files: string
  answers?: Comment
  likedBy: Set<Person>
}

const mostPictures = 3

const numbers = defineEntity('numbers of comments', () => ({ latest: 80_000 }))

export function comment(world: World, { comments }: Remarks, written: Omit<Comment, 'id' | 'likedBy'>) {
  const added: Comment = { ...written, id: String(++numbers(world).latest), likedBy: new Set() }
  comments.push(added)
  return added
}

/** As phones send it: with 0, or the comment of the same thing that it answers. */
export function takeComment(world: World, remarks: Remarks, writer: Person, sent: Record<string, unknown>) {
  const content = String(sent.content ?? '').trim()
  const pictures = String(sent.files ?? '').split(',').filter(Boolean)
  if (!content && !pictures.length) refuse('请输入评论内容或选择图片')
  if (pictures.length > mostPictures) refuse(`最多上传${mostPictures}张图片`)
  if (!pictures.every(id => files(world).get(id)?.type === '10')) refuse('图片不存在')
  const answers = Number(sent.parentId) ? remarks.comments.find(({ id }) => id === String(sent.parentId)) ?? refuse('该评论已删除') : undefined
  return comment(world, remarks, { writer, at: world.now(), content, files: pictures.join(), answers }).id
}

/** `status` is how it stood before the tap. What is so already stays so. */
export function mark(marked: Set<Person>, person: Person, status: unknown) {
  if (Number(status) === 1) marked.delete(person)
  else marked.add(person)
}

export const countsOf = ({ likedBy, keptBy, comments }: Remarks, reader: Person) => ({
  likeCount: likedBy.size,
  commentCount: comments.length,
  collectCount: keptBy.size,
  isLike: likedBy.has(reader) ? 1 : 0,
  isCollect: keptBy.has(reader) ? 1 : 0,
})

/** The answers among them, the newest first. */
export const commentsFor = ({ comments }: Remarks, reader: Person, query: Record<string, string | undefined>) =>
  pageOf(comments.toReversed(), query, ({ id, writer, at, content, files, answers, likedBy }) => ({
    id, content, files,
    ...signatureOf(writer),
    createTime: writeTime(at),
    replyTo: answers && signatureOf(answers.writer).name,
    likeCount: likedBy.size,
    isLike: likedBy.has(reader) ? 1 : 0,
  }))

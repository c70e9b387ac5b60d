import { addTime, DAY, readTime, writeTime } from '../../clock'
import type { SignedInCall } from '../../endpoints'
import { refuse } from '../../refusal'
import type { World } from '../../world'
import { people, type Person, signatureOf } from '../people/people'

/** A letter from a worker to an office. */
export interface Letter {
  id: string
  writer: Person
  at: Date
  title: string
  info: string
  infoFiles?: string
  answer: string
}

/** Offices answer a letter at noon of the next day. */
const answeredAt = ({ at }: Letter) => new Date(at.getFullYear(), at.getMonth(), at.getDate() + 1, 12)

export const isAbout = ({ title, info }: Letter, keyword = '') => title.includes(keyword) || info.includes(keyword)

interface Reply { text: string, name: string, avatar: string, at: Date }

/** The response fields that tell who wrote a letter or a suggestion, and what was replied. */
export const writingRow = ({ writer, at }: Pick<Letter, 'writer' | 'at'>, replies: readonly Reply[]) => ({
  createByName: signatureOf(writer).name,
  createAvatar: signatureOf(writer).avatar,
  postName: writer.post.name,
  createTime: writeTime(at),
  isReplyed: replies.length ? 1 : 0,
  replies: replies.map(({ text, name, avatar, at }) =>
    ({ reply: text, replyFiles: '', replyOaAvatarUrl: avatar, updateByName: name, updateTime: writeTime(at) })),
})

/** The response fields for a letter. `office` is the office that answers it. */
export function letterRow(world: World, letter: Letter, office: string) {
  const { id, title, info, infoFiles = '', answer } = letter
  const at = answeredAt(letter)
  const avatar = `/api/admin/sys-file/fileRedirectUrl?id=office-${encodeURIComponent(office)}`
  return { id, title, info, infoFiles, ...writingRow(letter, at <= world.now() ? [{ text: answer, name: office, avatar, at }] : []) }
}

type Texts = readonly [title: string, info: string, answer: string]

/** Generates the letters to an office that exist when the simulation begins. Most people have sent one. */
export const generateLetters = (world: World, firstId: number, texts: readonly Texts[], daysAgo: (place: number) => number): Letter[] =>
  people(world).map((writer, place) => {
    const [title, info, answer] = texts[place % texts.length]!
    return { id: String(firstId + place), writer, at: addTime(world.began, -daysAgo(place) * DAY), title, info, answer }
  }).filter(({ writer, at }) => readTime(writer.hired) < at)

export function readLetter({ world, user, body: { title, info } }: SignedInCall, number: number, answer: string): Letter {
  if (!String(title ?? '').trim() || !String(info ?? '').trim()) refuse('请填写标题和内容')
  return { id: String(number), writer: user, at: world.now(), title, info, answer }
}

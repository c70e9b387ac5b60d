import { addTime, DAY, writeTime } from '../../clock'
import type { World } from '../../world'
import { signatureOf, type Person } from '../people/people'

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

/** The response fields for a letter. `office` is the office that answers it. */
export function letterRow(world: World, letter: Letter, office: string) {
  const { id, writer, at, title, info, infoFiles, answer } = letter
  const isAnswered = answeredAt(letter) <= world.now()
  return {
    id, title, info, infoFiles: infoFiles ?? '',
    createByName: signatureOf(writer).name,
    createAvatar: signatureOf(writer).avatar,
    workCode: writer.workCode,
    postName: writer.post.name,
    createTime: writeTime(at),
    isReplyed: isAnswered ? 1 : 0,
    replies: isAnswered
      ? [
        {
          reply: answer,
          replyFiles: '',
          replyOaAvatarUrl: `/api/admin/sys-file/fileRedirectUrl?id=office-${encodeURIComponent(office)}`,
          updateByName: office,
          updateTime: writeTime(answeredAt(letter)),
        },
      ]
      : [],
  }
}

export const daysAgo = (world: World, days: number) => addTime(world.began, -days * DAY)

import { addTime, DAY, earliestFirst, HOUR, writeDay, writeTime } from '../../clock'
import { talks } from '../../data/forum'
import { refuse } from '../../endpoints'
import type { Random } from '../../random'
import { defineEntity, type World } from '../../world'
import { isDemoAccount, people, type Person } from '../people/people'
import { comment, type Remarks } from '../remarks/remarks'
import { shiftOn } from '../shifts/roster'
import { endOfWork, type Shift } from '../shifts/shifts'

export const boards = ['production', 'life', 'complaint', 'shiftHelp'] as const

export interface Post extends Remarks {
  id: string
  board: typeof boards[number]
  writer: Person
  at: Date
  content: string
  files: string
  swap?: Swap
}

/** A shift, or a part of it, that a worker asks colleagues to take over. */
export interface Swap {
  shift: Shift
  part: 'full' | 'firstHalf' | 'secondHalf' | 'hours'
  start: Date
  end: Date
  reason: string
}

/** Greatest age of the posts that exist when the simulation begins, in milliseconds. */
const maxAge = 28 * DAY

/** All posts in the forum, newest first. */
export const posts = defineEntity((world): Post[] => {
  const chance = world.random('forum')
  const begun = addTime(world.began, -maxAge)
  const everybody = people(world).filter(({ post, hired }) => !post.isParkwide && hired < writeDay(begun))
  /** The demo accounts. They write about half of the posts, so that their own lists aren't empty. */
  const known = everybody.filter(isDemoAccount)
  const anybody = () => chance.pick(chance.chance(0.5) ? known : everybody)
  const drawn = (most: number) => new Set(Array.from({ length: chance.whole(0, most) }, anybody))

  const written = boards.flatMap(board => talks[board].map((talk, place, { length }) => {
    // Posts become more frequent towards the start of the simulation.
    const passed = HOUR + (maxAge - HOUR) * ((place + chance.next()) / length) ** 1.6
    return { ...talk, board, writer: anybody(), at: addTime(world.began, -passed) }
  })).sort(earliestFirst(({ at }) => at))

  return written
    .map(({ text, files = '', replies = [], at, writer, board }, place) => {
      const marks = { likedBy: drawn(replies.length * 4), keptBy: new Map([...drawn(replies.length)].map(person => [person, at])) }
      const post: Post = { id: String(60_001 + place), board, writer, at, content: text, files, comments: [], ...marks }
      if (board === 'shiftHelp') Object.assign(post, { swap: generateSwap(world, chance, post), content: '' })
      const pace = Math.min((world.began.getTime() - at.getTime()) / (replies.length + 1), 3 * HOUR)
      replies.forEach((content, turn) =>
        comment(world, post, { writer: anybody(), at: addTime(at, pace * (turn + chance.next())), content, files: '' }),
      )
      return post
    })
    .reverse()
})

/** Generates the offer in a post: the writer's next shift after the post, or a part of it. */
function generateSwap(world: World, chance: Random, { writer, at, content: reason }: Post): Swap | undefined {
  for (let day = 1; day < 7; day++) {
    const shift = shiftOn(world, writer, writeDay(addTime(at, day * DAY)))
    if (!shift) continue
    const part = chance.pick(['full', 'firstHalf', 'secondHalf', 'hours'] as const)
    const start = addTime(shift.start, chance.whole(0, 4) * HOUR)
    return {
      shift,
      part,
      reason,
      ...(part === 'hours' ? { start, end: addTime(start, chance.whole(2, 4) * HOUR) } : partOf(shift, part)),
    }
  }
}

function partOf(shift: Shift, part: Exclude<Swap['part'], 'hours'>) {
  const end = endOfWork(shift)
  const middle = new Date((shift.start.getTime() + end.getTime()) / 2)
  return { start: part === 'secondHalf' ? middle : shift.start, end: part === 'firstHalf' ? middle : end }
}

const numbers = defineEntity(world => ({ latest: 60_000 + posts(world).length }))

export function publish(world: World, post: Pick<Post, 'board' | 'writer' | 'content' | 'files' | 'swap'>) {
  const id = String(++numbers(world).latest)
  posts(world).unshift({ ...post, id, at: world.now(), likedBy: new Set(), keptBy: new Map(), comments: [] })
  return id
}

export const postOf = (world: World, id: unknown) => posts(world).find(post => post.id === String(id)) ?? refuse('该帖子已删除')

const maxAgeOfHotPosts = 7 * DAY

/** The posts of the last seven days. Those with the most likes and comments come first. */
export const hotPosts = (world: World) => posts(world).filter(({ at }) => world.now().getTime() - at.getTime() < maxAgeOfHotPosts)
  .sort((a, b) => b.likedBy.size + b.comments.length - a.likedBy.size - a.comments.length)

/** Reads which part of a coming shift the user wants to give away. */
export function readSwap(world: World, user: Person, sent: Record<string, unknown>): Swap {
  const reason = String(sent.reason ?? '').trim() || refuse('请输入换班事由')
  const part = (['full', 'firstHalf', 'secondHalf', 'hours'] as const).find(part => part === sent.part) ?? refuse('请选择班次类型')
  const shift = shiftOn(world, user, String(sent.planStartTimeX).slice(0, 10))
  if (!shift || writeTime(shift.start) !== sent.planStartTimeX || shift.start <= world.now()) refuse('请选择换班班次')
  if (part !== 'hours') return { shift, part, reason, ...partOf(shift, part) }
  const [start, end] = [new Date(String(sent.startTime).replace(' ', 'T')), new Date(String(sent.endTime).replace(' ', 'T'))]
  const fits = start >= shift.start && end <= endOfWork(shift) && end.getTime() - start.getTime() >= HOUR
  return fits ? { shift, part, reason, start, end } : refuse('换班时间超出班次范围，请重新选择')
}

/*
 * Checks the forum and the letters to the chairman by calling their endpoints as phones do, with
 * several users acting on one world. A new world is built before each test, so posts, likes and
 * closed accounts don't reach the next one. The tests write through one user's phone and mostly
 * read through another's, because what a reader may see depends on who asks. Only the swap test
 * also looks into the stored posts, and the dates used here depend on the start time.
 */
import { beforeEach, expect, it } from 'vitest'
import { writeTime } from '../clock'
import { posts } from '../world/forum/posts'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

let world: World
beforeEach(() => { world = createWorld({ start: '2025-06-18 14:20:00' }) })

const page = { current: 1, size: 50 }
interface Row {
  id: string
  likeCount: number
  commentCount: number
  collectCount: number
  isLike: number
  createTime: string
}
const find = async (user: string, query: Record<string, string>) =>
  (await phoneOf(world, user).get<{ records: Row[] }>('forum/post/page', { ...page, ...query })).records

it('the counts of likes, favourites and comments below a post are right until its writer deletes it', async () => {
  const [writer, reader] = [phoneOf(world, 'xswxg'), phoneOf(world, 'xsdcg')]
  const postId = await writer.post<string>('forum/post', { board: 'production', content: '接头快了一倍' })
  // Status 0 sets the like. Sending it twice must leave likeCount at 1, so a like is a state of
  // the reader and not a counter.
  for (const status of [0, 0]) await reader.post('forum/postLike', { postId, status })
  await reader.post('forum/postCollect', { postId, status: 0 })
  const { id: answered } = await reader.post('forum/postComment', { postId, parentId: 0, content: '怎么做到的？' })
  await writer.post('forum/postComment', { postId, parentId: answered, content: '多练' })

  expect((await find('xsdcg', { board: 'production' }))[0]).toMatchObject({
    id: postId,
    likeCount: 1,
    isLike: 1,
    collectCount: 1,
    isCollect: 1,
    commentCount: 2,
  })
  // The answer to the first comment is also found under parentId 0: the thread is one flat list,
  // later comments first, and replyTo tells whom a comment answers.
  const said = await reader.get('forum/postComment/page', { ...page, postId, parentId: 0 })
  expect(said).toMatchObject({ total: 2, records: [{ content: '多练', replyTo: reader.person.name }, { content: '怎么做到的？' }] })
  for (const mine of ['commented', 'favorited']) expect((await find('xsdcg', { mine })).map(({ id }) => id)).toContain(postId)

  // The reader has to try first, while the post still exists. After the writer's deletion the
  // refusal could no longer show that ownership matters.
  await expect(reader.delete(`forum/post/${postId}`)).rejects.toThrow('自己的帖子')
  await writer.delete(`forum/post/${postId}`)
  for (const mine of ['commented', 'favorited']) expect((await find('xsdcg', { mine })).map(({ id }) => id)).not.toContain(postId)
  await expect(reader.post('forum/postLike', { postId, status: 0 })).rejects.toThrow('已删除')
})

it('every board has posts, and the latest posts with the most reactions come first', async () => {
  for (const board of ['production', 'life', 'complaint', 'shiftHelp'])
    expect((await find('xsdcg', { board })).length, board).toBeGreaterThan(9)
  const hot = await find('xsdcg', { board: 'hot' })
  // Likes and comments are added up, so 3 likes and 4 comments rank above 6 likes alone. toSorted
  // returns a copy, which leaves moved in the order the endpoint gave.
  const moved = hot.map(({ likeCount, commentCount }) => likeCount + commentCount)
  expect(moved).toEqual(moved.toSorted((a, b) => b - a))
  // Times of this fixed width compare as text just as they do in time. The bound lies exactly
  // seven days before the start of the world.
  expect(hot.every(({ createTime }) => createTime > '2025-06-11 14:20:00')).toBe(true)
})

it('a shift offer must lie within a coming shift of its writer', async () => {
  const { get, post } = phoneOf(world, 'zldcg')
  const shifts = await get<{ planStartTimeX: string, planEndTimeX: string }[]>('mesmultidata/ZelShiftSchedule/month/list', {
    yearMonth: '2025-06',
  })
  const next = shifts.find(({ planStartTimeX }) => planStartTimeX > writeTime(world.now()))!
  // The order of the spreads matters: next supplies the times of the coming shift, and swap can
  // then replace them.
  const offer = (swap: object) =>
    post('forum/post', { board: 'shiftHelp', content: '…', swap: { reason: '家长会', part: 'hours', ...next, ...swap } })
  const day = next.planStartTimeX.slice(0, 10)

  await expect(offer({ startTime: `${day} 09:00:00`, endTime: next.planEndTimeX })).rejects.toThrow('超出班次范围')
  // The first shift of June's list replaces next here.
  await expect(offer({ ...shifts[0], part: 'full' })).rejects.toThrow('请选择换班班次')
  await offer({ part: 'secondHalf' })
  expect(posts(world)[0]!.swap).toMatchObject({ reason: '家长会', part: 'secondHalf' })
  // No times were sent with secondHalf, so the end has to be derived from the shift.
  expect(writeTime(posts(world)[0]!.swap!.end)).toBe(next.planEndTimeX)
})

it('the posts of a closed account stay, without their writer\'s name', async () => {
  const { person, post, delete: remove } = phoneOf(world, 'zldcg')
  // On 18 June a shift in July is still to come, so the first one of that month can be offered.
  const [next] = await phoneOf(world, 'zldcg').get<{ planStartTimeX: string }[]>('mesmultidata/ZelShiftSchedule/month/list', {
    yearMonth: '2025-07',
  })
  await post('forum/post', { board: 'shiftHelp', content: `电话：${person.phone}`, swap: { reason: '家长会', part: 'full', ...next } })
  await remove('admin/user/own')
  const [row] = await find('xsdcg', { board: 'shiftHelp' })
  // The content contained the phone number, so the reason of the swap takes its place.
  expect(row).toMatchObject({ content: '家长会' })
  for (const known of [person.name, person.phone, person.workCode, person.userId]) {
    expect(JSON.stringify(row)).not.toContain(known)
    // Finding the row by a name or number would reveal its writer, even if the row itself shows
    // neither.
    expect(await find('xsdcg', { board: 'shiftHelp', keyword: known }), `a search for ${known}`).not.toContainEqual(row)
  }
})

it('letters to the chairman are shown to their writers, and public ones to everybody', async () => {
  const [writer, other] = [phoneOf(world, 'xsdcg'), phoneOf(world, 'zldcg')]
  for (const isPublic of [0, 1]) await writer.post('admin/chairmanMail', { title: `浴室${isPublic}`, info: '没有热水', isPublic })
  const mails = async ({ get }: typeof writer) =>
    (await get<{ records: { id: string, title: string }[] }>('admin/chairmanMail/page', { ...page, keyWord: '浴室' })).records
  const own = await mails(writer)
  // The later letter comes first, so own[0] is the public one and own[1] the private one in the
  // checks below.
  expect(own.map(({ title }) => title)).toEqual(['浴室1', '浴室0'])
  expect((await mails(other)).map(({ title }) => title)).toEqual(['浴室1'])
  await expect(other.get(`admin/chairmanMail/${own[1]!.id}`)).rejects.toThrow('他人')
  const letter = await other.get(`admin/chairmanMail/${own[0]!.id}`)
  expect(letter.createByName).toBe(writer.person.name)
  expect(JSON.stringify(letter), 'work numbers are private').not.toContain(writer.person.workCode)
})

/*
 * Checks that the lists, counters and filters of the video library agree with each other when read
 * through the phones of an operator and a coach. All tests share one world, and likes and comments
 * made in one stay for the next. Expected counts are therefore taken from the world itself, either
 * before a change or from another list, and not written as fixed numbers.
 */
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

/* eslint-disable @typescript-eslint/no-explicit-any -- records as the back end sends them */

const films = 'mesmultidata/ZELVideoFile/page'
const courses = 'mesmultidata/ZELVideoTheme/page'
const world = createWorld({ start: '2025-06-18 14:20:00' })
const operator = phoneOf(world, 'xsdcg')
const coach = phoneOf(world, 'xscoach')
/**
 * Asks for 200 records so that one page can hold the whole list. The comparisons below need
 * complete lists. A `size` in `query` would win, as it is spread last.
 */
const all = async (path: string, query = {}): Promise<any[]> => (await operator.get(path, { size: 200, ...query })).records

it('a film has the same figures in every list', async () => {
  const counted = ({ likeCount, commentCount, collectCount, isLike, isCollect }: any) => ({
    likeCount,
    commentCount,
    collectCount,
    isLike,
    isCollect,
  })
  // The film must belong to a course, because its figures are also read there, and must not yet be
  // liked or collected, or the counts would not rise by 1.
  const { id, videoTheme } = (await all(films)).find(film => film.videoTheme && !film.isLike && !film.isCollect)
  const before = await operator.get(`admin/videoCount/${id}`)
  for (const _ of 'twice') { // Each request is sent twice. The second one must change nothing.
    // Status 0 sets the mark and status 1 removes it. A request names the wanted state and does
    // not toggle it, so repeating it leaves the count alone.
    await operator.post('admin/videoLike', { videoId: id, status: 0 })
    await operator.post('admin/videoCollect', { videoId: id, status: 0 })
  }
  await operator.post('admin/videoComment', { videoId: id, parentId: 0, content: '学到了', files: '' })

  const count = counted(await operator.get(`admin/videoCount/${id}`))
  expect(count).toEqual({
    likeCount: before.likeCount + 1,
    commentCount: before.commentCount + 1,
    collectCount: before.collectCount + 1,
    isLike: 1,
    isCollect: 1,
  })
  expect(counted((await all(films)).find(film => film.id === id))).toEqual(count)
  expect(
    counted((await operator.get(`mesmultidata/ZELVideoTheme/${videoTheme.id}`)).videoFiles.find((film: any) => film.id === id)),
  ).toEqual(count)
  const [kept] = await all('admin/videoCollect/page')
  expect(kept).toMatchObject({ videoId: id, likeCount: count.likeCount, commentCount: count.commentCount, isLike: 1 })
  // The coach sees the same total, though the like came from the operator.
  expect((await coach.get(`admin/videoCount/${id}`)).likeCount).toBe(count.likeCount)

  await operator.post('admin/videoCollect', { videoId: id, status: 1 })
  expect((await all('admin/videoCollect/page')).map(({ videoId }) => videoId)).not.toContain(id)
})

it('replies are listed among the comments, newest first', async () => {
  const [{ id }, other] = await all(films)
  const question = await operator.post('admin/videoComment', { videoId: id, parentId: 0, content: '我的为什么打滑？', files: 'photo-1' })
  await coach.post('admin/videoComment', { videoId: id, parentId: question.id, content: '手腕放低', files: '' })
  // The reply has the question as its parent, yet it is listed under parent 0 as well. Two records
  // are enough to see both, while `total` still counts all comments on the film.
  const { records, total } = await operator.get('admin/videoComment/page', { videoId: id, parentId: 0, size: 2 })
  expect(records).toMatchObject([{ content: '手腕放低', replyTo: operator.person.name }, { content: '我的为什么打滑？', files: 'photo-1' }])
  expect(total).toBe((await operator.get(`admin/videoCount/${id}`)).commentCount)

  // Each entry replaces only the fields it spoils in an otherwise complete comment: blank text,
  // four files, a file that is no photo, and a reply under another film than its question.
  const refused = [
    { content: ' ' },
    { content: '看', files: 'photo-1,photo-2,photo-3,photo-4' },
    { content: '看', files: 'noisy-pulley' },
    { content: '看', parentId: question.id, videoId: other.id },
  ]
  for (const comment of refused)
    await expect(coach.post('admin/videoComment', { videoId: id, parentId: 0, files: '', ...comment })).rejects.toThrow()
})

it('each offered filter finds films and courses, and its count matches them', async () => {
  // The lists may hold records or plain values. A record gives its field named `filter`, and a
  // plain value, which lacks that field, is used itself. Both become a query with one key.
  const offered = async (path: string, filter: string) =>
    (await operator.get<any[]>(`mesmultidata/ZELVideoFile/${path}`)).map(one => ({ [filter]: one[filter] ?? one }))
  const filters = (
    await Promise.all([
      offered('getVideoBrand', 'videoBrandName'),
      offered('getVideoType', 'videoTypeName'),
      offered('getWorkProcedure', 'workProcedureName'),
    ])
  ).flat()
  // Both ranges end with the world's current day, so they span 7 and 15 days.
  const days = ['12', '04'].map(day => ({ startTime: `2025-06-${day} 00:00:00`, endTime: '2025-06-18 23:59:59' }))
  for (const filter of [...filters, { deviceName: '主机' }, { deviceName: '辅机' }, { name: '接头' }, ...days]) {
    for (const path of [films, courses]) expect(await all(path, filter), `${path} ${JSON.stringify(filter)}`).not.toHaveLength(0)
    // `total` must count all matches although the page holds two at most.
    const { total, records } = await operator.get(films, { ...filter, size: 2 })
    expect(total).toBe((await all(films, filter)).length)
    expect(records.length).toBeLessThanOrEqual(2)
  }
})

it('a course has as many films as it says', async () => {
  const library = await all(films)
  for (const { id, videoCount } of await all(courses)) {
    const { videoFiles } = await operator.get(`mesmultidata/ZELVideoTheme/${id}`)
    expect(videoFiles).toHaveLength(videoCount)
    // Both sides are sorted, so only the membership counts and not the order of the films.
    expect(
      library
        .filter(film => film.videoTheme?.id === id)
        .map(film => film.id)
        .sort(),
    ).toEqual(videoFiles.map((film: any) => film.id).sort())
  }
})

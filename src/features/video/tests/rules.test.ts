/*
 * Checks the rules of videos without a page: gestures, loading ahead, shortened texts, and how
 * records of the same video are merged. `toVideo` sends a record through reading and keeping, as
 * one step. Kept videos outlast a single test, so each test uses ids or names of its own.
 */
import { describe, expect, it } from 'vitest'
import { clockText, shortCount } from '@/core'
import { likesText } from '@/shared/comments/comment'
import { isAhead, isFlick, rateAfter, resumesAt } from '../model/playback'
import { whileSent } from '@/kit/sending'
import { inOrder, keepCounts, keepTheme, keepVideo, rangesOf, readOwnCounts, readTheme, readVideo } from '../model/video'

/** Reads and keeps a video whose request was sent at `askedAt`. */
const toVideo = (sent: object, askedAt = performance.now()) => keepVideo(readVideo(sent)!, askedAt)

// Both limits are exclusive: 50 px is too short and 300 ms too slow. The direction doesn't matter.
it.each([
  [51, 299, true],
  [-51, 299, true],
  [50, 299, false],
  [51, 300, false],
])('a move of %i px in %i ms is a flick: %s', (pixels, ms, isOne) => {
  expect(isFlick(pixels, ms)).toBe(isOne)
})

it.each([
  ['nothing is loaded', { currentTime: 0, duration: 60, loadedTo: 0 }, false],
  ['some data is loaded', { currentTime: 5, duration: 60, loadedTo: 14 }, false],
  ['ten seconds are loaded', { currentTime: 5, duration: 60, loadedTo: 15 }, true],
  ['all is loaded', { currentTime: 55, duration: 60, loadedTo: 59.9 }, true],
])('the next film loads if %s: %o', (_, played, mayLoad) => {
  expect(isAhead(played)).toBe(mayLoad)
})

it('a film resumes at its last position, and its speeds take turns', () => {
  // A position of 0.3 seconds is still treated as the beginning, just like a video without a
  // position.
  expect([undefined, 0.3, 0.31].map(resumesAt)).toEqual([0, 0, 0.31])
  expect([1, 1.25, 1.5, 2, 0.75].map(rateAfter)).toEqual([1.25, 1.5, 2, 0.75, 1])
})

it('counts and durations are shortened to the available space', () => {
  // The unit w stands for ten thousand. 99,999 rounds up to 10w and loses its decimal, while
  // fractions of small numbers are cut off, and negative or invalid counts become 0.
  expect([9999, 10_000, 12_345, 99_999, 12.7, -5, NaN].map(shortCount)).toEqual(['9999', '1w', '1.2w', '10w', '12', '0', '0'])
  // Likes are shortened from 1000 on and keep their decimal. The unit is chosen before rounding,
  // so 9999 becomes 10.0k and not 1.0w.
  expect([999, 1000, 1250, 9999, 10_000, 123_456].map(likesText)).toEqual(['999', '1.0k', '1.3k', '10.0k', '1.0w', '12.3w'])
  expect([0, 75, 3600, 3725].map(clockText)).toEqual(['00:00', '01:15', '01:00:00', '01:02:05'])
})

describe('a film', () => {
  it.each([
    [{ orderNum: 0, episodeNo: '3' }, 3],
    [{ orderNum: '2.7' }, 2],
    [{ sort: -1 }, 0],
  ])('with %o has the position %i', (fields, order) => {
    // The fields themselves serve as the id. With a shared id, the cases would be merged into one
    // video and could affect each other.
    expect(toVideo({ id: JSON.stringify(fields), ...fields }).order).toBe(order)
  })

  it('is the same in every list, and keeps fields that a record lacks', () => {
    const film = toVideo({
      id: 1, videoType2: '接头', videoIntroduction: '慢动作', uploadTime: '2025-06-01 08:00:00', likeCount: 4, isLike: 0,
      videoTheme: null, createByName: '郭冬梅', oaAvatarUrl: '/g.jpg',
    })
    // The second record has an id of its own, 77, and refers to the video by `videoId`. `toBe`
    // requires the very same object, so a list that already holds the video sees the new likes as
    // well. The introduction and the avatar, which this record lacks, have to survive, and its
    // `createTime` must not replace the upload time.
    expect(
      toVideo({
        id: 77, videoId: '1', videoType2: '接头', createTime: '2025-06-09 08:00:00', likeCount: 5, isLike: 1,
        createByName: '郭冬梅',
      }),
    ).toBe(film)
    expect(film).toMatchObject({
      introduction: '慢动作',
      uploadTime: '2025-06-01 08:00:00',
      like: { isSet: true, count: 5 },
      theme: null,
      uploader: { avatar: '/g.jpg' },
    })
  })

  it('and a collection without an id are known by their names', () => {
    // Both have the same type, so only the stored name can tell them apart.
    const films = ['1.mp4', '2.mp4'].map(name => toVideo({ videoType2: '接头', saveFileName: name }))
    expect(films[0]).not.toBe(films[1])
    const themes = ['接头', '落纱'].map(name => keepTheme(readTheme({ name, videoFiles: [] })!, 0))
    expect(themes.map(({ id, name }) => [id, name])).toEqual([['接头', '接头'], ['落纱', '落纱']])
  })

  it('keeps its stored name when a later record has only the name of the file', () => {
    toVideo({ id: 3, fileName: '接头.mp4', saveFileName: 'film-3.mp4' })
    expect(toVideo({ id: 3, fileName: '接头.mp4' }).film).toBe('film-3.mp4')
    expect(toVideo({ id: 4, fileName: '落纱.mp4' }).film).toBe('落纱.mp4')
  })

  it('keeps a like that is being sent, even if older records arrive', async () => {
    const film = toVideo({ id: 2, likeCount: 4, isLike: 1 })
    // The older record arrives while the like is still being sent, so neither its count nor its
    // state may be taken over.
    await whileSent(film.like, async () => { toVideo({ id: 2, likeCount: 3, isLike: 0 }) })
    expect(film.like).toEqual({ isSet: true, count: 4 })
  })
})

// Only 1 means liked; 2 doesn't. `isLiked` decides when `isLike` is null, and without either field
// the answer stays undefined instead of false.
it.each([
  [{ isLike: 1 }, true], [{ isLike: 2 }, false], [{ isLike: null }, false], [{ isLike: null, isLiked: true }, true], [{}, undefined],
])('the counts %o tell whether the user likes a video: %s', (sent, isLiked) => expect(readOwnCounts(sent)?.isLike).toBe(isLiked))

it('a course sorts its films by one field, those without a number last', () => {
  const { episodes } = keepTheme(readTheme({
    id: '9', videoFiles: [{ id: 'b', episodeNo: '3' }, { id: 'x' }, { id: 'a', episodeNo: '1' }],
  })!, 0)
  // The film without a number goes last and gets 3, its place in the sorted list, although another
  // film already has that number.
  expect(episodes!.map(({ id, number }) => [id, number])).toEqual([['a', 1], ['b', 3], ['x', 3]])
  // Thirteen films make three groups of four, and the one left over gets a label without a range.
  expect(rangesOf(Array(13).fill(0)).map(({ label }) => label)).toEqual(['1-4集', '5-8集', '9-12集', '第13集'])
  expect(inOrder([{ order: 0, id: 1 }, { order: 0, id: 2 }])).toEqual([{ order: 0, id: 1 }, { order: 0, id: 2 }])
})

it('a response requested before a tap doesn\'t undo the user\'s like', async () => {
  const video = toVideo({ id: 'tapped', isLike: 0, likeCount: 3 })
  // Taken before the tap, so the counts below belong to a request that couldn't know of the like.
  // They arrive after the sending has ended, which leaves the time of the request as the reason to
  // ignore them.
  const askedAt = performance.now()
  await whileSent(video.like, async () => { Object.assign(video.like, { isSet: true, count: 4 }) })
  keepCounts(video, { isLike: false, likeCount: 3 }, askedAt)
  expect(video.like).toEqual({ isSet: true, count: 4 })

  // This request began after the like was sent, so its count is accepted.
  keepCounts(video, { isLike: true, likeCount: 9 }, performance.now())
  expect(video.like.count).toBe(9)
})

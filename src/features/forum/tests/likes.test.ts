/*
 * Checks that a post list requested before a like can't undo it, while a later list can. The
 * mocked apiGet stays pending until a test calls the stored function, which lets an answer arrive
 * after the tap.
 */
import { expect, it, vi } from 'vitest'
import { findPosts, likePost } from '../api'

const backEnd = vi.hoisted(() => ({ answers: [] as ((isLike: number) => void)[] }))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: (_: unknown, read: (sent: unknown) => unknown) => new Promise(resolve => backEnd.answers.push(isLike =>
    resolve(read({ total: 1, records: [{ id: 7, board: 'life', isLike, likeCount: 4 + isLike }] })))),
  apiPost: async () => true,
}))

const getPost = async (isLike: number) => {
  const page = findPosts({ current: 1, size: 10 }, { board: 'life' })
  // Answers the newest request, which is already stored because findPosts calls apiGet before its
  // first await. Older ones stay pending.
  backEnd.answers.pop()!(isLike)
  return (await page).records[0]!
}

it('a list that was requested before a tap doesn\'t turn the like back, a later one counts', async () => {
  const post = await getPost(0)
  const older = findPosts({ current: 1, size: 10 }, { board: 'life' })
  await likePost(post, true)
  Object.assign(post.like, { isSet: true, count: 5 })
  backEnd.answers.pop()!(0)
  expect((await older).records[0]!.like).toEqual({ isSet: true, count: 5 })
  expect((await getPost(0)).like).toEqual({ isSet: false, count: 4 })
})

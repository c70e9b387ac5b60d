/*
 * Checks which words users see for an error, and that declining a question shows none.
 */
import { expect, test, vi } from 'vitest'
import { failure } from '../../errors'
import { protectOp, reasonOf } from '../feedback'

/**
 * Vitest moves `vi.mock` above the imports, so the mock it uses has to be hoisted as well.
 */
const showToast = vi.hoisted(() => vi.fn())
vi.mock('@/platform', async original => ({ ...await original<object>(), showToast, askUser: async () => false }))

test.each<[unknown, string]>([
  [failure('12号机台已被王强抢走'), '12号机台已被王强抢走'],
  [{ msg: '服务器繁忙' }, '服务器繁忙'],
  [' 密码错误 ', '密码错误'],
  [new TypeError("Cannot read properties of undefined (reading 'map')"), 'Failed'],
  [new Error(), 'Failed'],
  [undefined, 'Failed'],
])('the error %s is shown as: %s', (error, reason) => {
  expect(reasonOf(error, 'Failed')).toBe(reason)
})

// The mocked `askUser` declines, so `confirm` throws a cancellation, which `protect` turns into
// false without a message.
test('a declined question isn\'t reported as a failure', async () => {
  expect(await protectOp('Sign out?', () => {})).toBe(false)
  expect(showToast).not.toHaveBeenCalled()
})

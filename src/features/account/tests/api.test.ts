/*
 * Checks how sendCode and isRegistered turn a reply into a value or into the message that the user
 * reads. Each case stores a reply body in the shared `reply`, and the mocked apiGet passes it to
 * the reader function it is given, so no request leaves the test.
 */
import { expect, it, vi } from 'vitest'
import { isRegistered, sendCode } from '../api'

/**
 * vi.mock is moved above the imports, so the object that its factory uses has to be hoisted too.
 */
const reply = vi.hoisted((): { content?: unknown } => ({}))
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  apiGet: async (_: object, read: (reply: unknown) => unknown) => read(reply.content),
}))

it.each([
  ['a code was sent', { code: 0, ok: true }, undefined],
  ['no code was sent', { code: 1, ok: true, msg: '发送过于频繁' }, '发送过于频繁'],
  ['a Wi-Fi asks for its own login', '<html>', '验证码发送失败'],
])('the user reads that %s', async (_, content, reason) => {
  reply.content = content
  // A rejection is turned into its message, so one comparison covers success (undefined) and
  // failure.
  expect(await sendCode('13900000001').catch(({ message }: Error) => message)).toBe(reason)
})

it.each([
  [{ ok: true, code: 0, data: true }, true], [{ data: 1 }, true], [{ data: false }, false], [{ ok: true, data: null }, false], ['<html>', '接口错误'], [{ code: 1, msg: '查询失败' }, '查询失败'],
])('the reply %j tells whether a phone number is registered: %s', async (content, registered) => {
  reply.content = content
  expect(await isRegistered('13900000001').catch(({ message }: Error) => message)).toBe(registered)
})

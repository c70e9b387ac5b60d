/*
 * Runs the real store and session code against a faked network: `send` is the one way out, and
 * each test decides what it answers. Tests get a signed-in user in two ways. `signedIn` puts a
 * session in place directly, while `signIn` goes through the store's `login` with its ticket, its
 * profile and its fingerprint handling. The session belongs to a module and outlives a test, so it
 * is ended before each one, and the stores start afresh with a new Pinia.
 */
import { createDecipheriv } from 'node:crypto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { useBioStore } from '../bio'
import { beforeLogout, endSession, keepSession, onSessionEnd, session } from '../current'
import { readSessionInfo } from '../info'
import { decryptPassword, encryptPassword } from '../password'
import { useSystemStore } from '../system'

/**
 * Vitest moves `vi.mock` above the imports, so the mock that its factory uses must be hoisted as
 * well.
 */
const send = vi.hoisted(() => vi.fn<(address: string, options: RequestInit) => Promise<Response>>())
vi.mock('@/platform', async importActual =>
  ({ ...await importActual<object>(), send, showToast() {}, storage: { get() {}, set() {}, remove() {} } }))

const li = { userId: '1', username: 'li', tenantId: '1' }
const signedIn = (user: object) =>
  keepSession({ ticket: { accessToken: 'a', refreshToken: 'r', expiresAt: 0 }, info: readSessionInfo({ ...li, ...user }) })

beforeEach(() => {
  // A new Pinia doesn't clear `session`, which lives outside the stores.
  endSession()
  setActivePinia(createPinia())
})

test('the back end can decrypt an encrypted password', () => {
  const key = import.meta.env.VITE_PASSWORD_KEY
  // Node's own AES checks the library independently. As in `password.ts`, the key also serves as
  // the initialization vector, and `aes-128` requires 16 bytes for both.
  const cipher = createDecipheriv('aes-128-cfb', key, key)
  // CFB needs no padding, so `update` already returns the whole text and `final` isn't needed.
  expect(cipher.update(encryptPassword('spindle12 密码'), 'base64', 'utf8')).toBe('spindle12 密码')
  // `btoa` accepts only character codes up to 255, so letters like these survive only because
  // they're turned into UTF-8 bytes first.
  expect(decryptPassword(encryptPassword('ئۇيغۇرچە'))).toBe('ئۇيغۇرچە')
})

test('the current role is the first one that the app knows', () => {
  const role = (roleCode: string) => ({ roleCode, roleName: '', systemId: 1 })
  // `VISITOR_USER` isn't in `knownRoles`, so the search goes on to `YZBZ_USER` and stops before
  // `XSWXG_USER`.
  signedIn({ roleList: [role('VISITOR_USER'), role('YZBZ_USER'), role('XSWXG_USER')] })
  expect(useSystemStore().currentRole).toBe('YZBZ_USER')
  // The system id is a string here and a number above. `isHQGLYRole` converts it, so both forms
  // must count.
  signedIn({ roleList: [{ ...role('HQGLY_USER'), systemId: '2' }] })
  expect(useSystemStore()).toMatchObject({ currentRole: null, isHQGLYRole: true })
})

test.each<[string, object, object]>([
  ['names the job type', { ...li, jobType: 'XSWX', roleList: [{ roleCode: 'XSWXG_USER' }] }, { jobType: 'XSWX' }],
  ['lacks the job type', { ...li, jobType: null, roleList: [{ roleCode: 'VISITOR_USER' }, { roleCode: 'XSWXG_USER' }] }, { jobType: 'XSWXG' }],
  [
    'holds the user in a field',
    { sysUser: { ...li, permissions: null }, permissions: ['repair'], roleList: [{ roleCode: 'XSWXG_USER' }] },
    { ...li, permissions: ['repair'], jobType: 'XSWXG' },
  ],
])('the app understands a profile that %s', (_, sent, understood) => {
  expect(readSessionInfo(sent)).toMatchObject(understood)
})

test.each<[string | string[], boolean, boolean]>([
  ['repair', false, true],
  ['rooms', false, false],
  [['rooms', 'repair'], false, true],
  [['rooms', 'repair'], true, false],
  [[], false, true],
])('a user with only the permission "repair" is checked for %j (all required: %s)', (codes, all, allowed) => {
  // Nobody is signed in yet, so there are no permissions and even the empty list is refused. Once
  // signed in, the empty list is allowed.
  expect(useSystemStore().checkAuth(codes, all)).toBe(false)
  signedIn({ permissions: ['repair'] })
  expect(useSystemStore().checkAuth(codes, all)).toBe(allowed)
})

/** Signs a user in at a fake back end that accepts every login. */
async function signIn(user: { userId: string, username: string, tenantId: string }) {
  // Each request gets a new `Response`, since a body can be read only once. Addresses without
  // "token", such as the one that records the visit, get the user.
  send.mockImplementation(async address => new Response(JSON.stringify({
    ok: true, data: address.includes('token') ? { access_token: 'b', refresh_token: 'r', expires_in: 60 } : user,
  })))
  await useSystemStore().login(user.username, 'mill1234')
}

test('a user\'s data is deleted when another user logs in, but not when the same one returns', async () => {
  const forget = vi.fn()
  onSessionEnd(forget)
  await signIn(li)
  await signIn(li)
  // The first login calls `endSession` too, as no user id differs from '1'. With nobody signed in,
  // that must not run `forget`.
  expect(forget).not.toHaveBeenCalled()
  await signIn({ ...li, userId: '2', username: 'wang' })
  expect(forget).toHaveBeenCalledOnce()
  expect(session.value!.info.username).toBe('wang')
})

test.each([
  ['in an envelope', { ok: true, code: 0, msg: '', data: 'li' }, { ok: true, data: { access_token: 'b', expires_in: 60 } }],
  ['as plain data', { code: 0, data: 'li' }, { code: 0, data: { access_token: 'b', expires_in: 60 } }],
  ['bare', 'li', { access_token: 'b', expires_in: 60 }],
  ['with a work number', 100007, { access_token: 'b', expires_in: 60 }],
])('another app can hand its user over if the back end responds %s', async (_, name, token) => {
  // The user name comes from `user/info`, so the expected session is the same whether the
  // decrypted name is 'li' or a number.
  const answers = { zlSsoDecrypt: name, 'oauth2/token': token, 'user/info': { ok: true, data: li }, sysLogin: { ok: true } }
  send.mockImplementation(async address =>
    new Response(JSON.stringify(Object.entries(answers).find(([path]) => address.includes(path))![1])))
  await useSystemStore().loginBySso('handover')
  expect(session.value).toMatchObject({ ticket: { accessToken: 'b' }, info: { username: 'li' } })
})

test('a user refused by the back end is logged out, but not one who is offline or behind the login page of a Wi-Fi', async () => {
  signedIn({})
  const answer = vi.fn<() => Promise<Response>>().mockRejectedValueOnce(new TypeError('Failed to fetch'))
  // Both single answers are queued before the first request: first the network error, then a 403
  // with an HTML page. Only the later 403 with `ok: false` comes from the back end itself and ends
  // the session.
  send.mockImplementation(answer.mockResolvedValueOnce(new Response('<html>Access denied', { status: 403 })))
  await expect(useSystemStore().reloadSessionInfo()).rejects.toThrow()
  await expect(useSystemStore().reloadSessionInfo()).rejects.toThrow()
  expect(session.value).toBeDefined()
  answer.mockResolvedValue(new Response(JSON.stringify({ ok: false, msg: '用户已停用' }), { status: 403 }))
  await expect(useSystemStore().reloadSessionInfo()).rejects.toThrow('用户已停用')
  expect(session.value).toBeUndefined()
})

test('a new password counts as refused only if the back end itself refuses it', async () => {
  signedIn({})
  const { isPasswordNow } = useSystemStore()
  // These replies say nothing about the password, so `isPasswordNow` must throw instead of
  // returning false.
  for (const [status, body] of [[503, ''], [404, '{"error":"Not Found"}']] as const) {
    send.mockImplementation(async () => new Response(body, { status }))
    await expect(isPasswordNow('spindle12')).rejects.toThrow()
  }
  send.mockImplementation(async () => new Response('{"ok":false,"msg":"用户名或密码错误"}', { status: 401 }))
  expect(await isPasswordNow('spindle12')).toBe(false)
})

test('unsent data doesn\'t prevent a logout', async () => {
  vi.useFakeTimers()
  beforeLogout(() => new Promise(() => {}))
  signedIn({})
  // Not awaited, because the logout goes on only when the fake clock moves. The hook above never
  // finishes.
  void useSystemStore().logout()
  await vi.advanceTimersByTimeAsync(3000)
  expect(session.value).toBeUndefined()
  vi.useRealTimers()
})

test('a fingerprint logs in only the last user', async () => {
  const bio = useBioStore()
  await signIn(li)
  bio.updateBio('li', 'of last year')
  await signIn(li)
  expect(decryptPassword(bio.bioAccountInfo!.password)).toBe('mill1234')
  // `signedIn` bypasses `enterAsOwner`, so the fingerprint login of li is kept. It's merely
  // unavailable until this session ends, whereas the real login of wang below removes it.
  signedIn({ userId: '2', username: 'handed over' })
  expect(bio.hasBioConfig).toBe(false)
  endSession()
  expect(bio.hasBioConfig).toBe(true)
  await signIn({ ...li, userId: '3', username: 'wang' })
  endSession()
  expect(bio.hasBioConfig).toBe(false)
})

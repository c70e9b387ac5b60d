/*
 * Runs the request functions and the real session code against a fake platform, whose `send` plays
 * the network. A test signs a user in, chooses the replies with `answer`, makes requests, and then
 * checks their results, the addresses in `sent` and the session. Failures are compared as values,
 * which `failureOf` gets from rejected requests. The tests share one phone and one session, so
 * both are reset before each test.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import type { Failure } from '../../errors'
import { endSession, keepSession, session } from '../../session/current'
import { readSessionInfo } from '../../session/info'
import { path, withQuery } from '../address'
import { apiGet, apiPost, apiRequest, apiUpload } from '../api'

/**
 * Vitest moves `vi.mock` above the imports, so its factory can only use variables made by
 * `vi.hoisted`. `ref` isn't imported yet at that point, which is why the fields start undefined
 * and the factory fills them.
 */
const phone = vi.hoisted(() => ({
  online: undefined as unknown as { value: boolean },
  inFront: undefined as unknown as { value: boolean },
  send: undefined as unknown as ReturnType<typeof vi.fn<(address: string, options: RequestInit) => Promise<Response>>>,
}))

vi.mock('@/platform', async importActual => {
  // The mocked module gets the same refs and the same `send` that the tests hold, so a change to
  // `phone` is seen by the code under test at once.
  Object.assign(phone, { online: ref(true), inFront: ref(true), send: vi.fn() })
  // This storage keeps nothing, so a session exists only in memory and can't leak into another
  // test.
  return { ...await importActual<object>(), ...phone, storage: { get() {}, set() {}, remove() {} } }
})

const done = (data: unknown) => reply({ code: 0, ok: true, msg: '', data })
/**
 * The body of a `Response` can be read only once. Answers are therefore functions that make a new
 * one for each request.
 */
const reply = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status })
/**
 * With a user signed in, this reply makes a request renew the token.
 */
const deadTicket = () => reply({ code: 1, ok: false, msg: '登录已过期' }, 424)
const fresh = () => done({ access_token: 'new', refresh_token: 'new', expires_in: 3600 })

/**
 * The token is the user id unless given, so that an answer can tell from the header whose request
 * it is. `expiresAt: 0` doesn't prevent the token from being sent.
 */
const signIn = (userId: string, accessToken = userId) => keepSession({
  ticket: { accessToken, refreshToken: 'refresh', expiresAt: 0 },
  info: readSessionInfo({ userId, username: userId, tenantId: '7', jobType: 'XSZZ' }),
})

/** Answers requests by their path. A request answered with 'hangs' ends only when it is aborted. */
function answer(answers: (path: string, options: RequestInit) => Response | 'hangs' | 'no connection') {
  phone.send.mockImplementation(async (address, options) => {
    const answered = answers(address.replace('/api/', ''), options)
    // `fetch` rejects with a `TypeError`, too, when there is no connection.
    if (answered === 'no connection') throw new TypeError('Failed to fetch')
    if (answered !== 'hangs') return answered
    // The signal has to come from the code under test. Without its timeout or the end of the
    // session this promise would stay pending.
    return new Promise((_, reject) => options.signal!.addEventListener('abort', () => reject(new DOMException('', 'AbortError'))))
  })
}

/**
 * Calls accumulate during a whole test, even if `answer` is called again, since a new
 * implementation doesn't clear them.
 */
const sent = () => phone.send.mock.calls.map(([address]) => address.replace('/api/', ''))
const tokenOf = (options: RequestInit) => (options.headers as Record<string, string>).Authorization
/**
 * Gives undefined if the request succeeds. It also handles the rejection at once, so a request may
 * fail before the test awaits it.
 */
const failureOf = (request: Promise<unknown>) => request.then(() => undefined, error => error as Failure)

beforeEach(() => {
  // This also aborts requests that the former test left running in its session.
  endSession()
  vi.useRealTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  // Removes the answers as well as the calls, so a test that expects a reply must choose its own.
  phone.send.mockReset()
  phone.online.value = phone.inFront.value = true
})

describe('an address', () => {
  test('encodes its values, so that they can\'t change its meaning', () => {
    expect(path`task/${'a/b?c=1'}/files/${7}`).toBe('task/a%2Fb%3Fc%3D1/files/7')
    // Encoding leaves dots as they are, so ".." would still lead to the parent path. It has to be
    // refused instead.
    expect(() => path`task/${'..'}/files`).toThrow()
  })

  test('includes its query', () => {
    const params = { at: '2025-06-18 10:00', ids: [1, 2], none: [], empty: '', missing: undefined, nothing: null, no: false }
    // A list repeats its name for each element, and an empty list, undefined and null leave no
    // trace. An empty text and false are values and stay.
    expect(withQuery('list', params)).toBe('list?at=2025-06-18%2010%3A00&ids=1&ids=2&empty=&no=false')
    expect(withQuery('list?a=1', { b: 2 })).toBe('list?a=1&b=2')
  })
})

test.each([
  ['the path', () => apiPost({ url: path`task/${''}/grab` })],
  ['the end of the path', () => apiPost({ url: path`task/join/${''}` })],
  ['the query', () => apiPost({ url: 'task/grab', params: { taskId: '' } })],
  ['the content', () => apiPost({ url: 'task/recheck', data: { taskIds: ['7', ''] } })],
  ['a list of ids', () => apiPost({ url: 'task/grab', data: [''] })],
])('a change is never sent with an empty id in %s', async (_, change) => {
  signIn('user')
  expect(await failureOf(change())).toMatchObject({ message: '数据不完整，请刷新后重试' })
  // No answer was chosen here: the refusal must come before anything reaches the network.
  expect(sent()).toEqual([])
})

test('a request tells the type of its content and the tenant, unless it is a form or there is no tenant', async () => {
  answer(() => done(''))
  const headers = () => phone.send.mock.lastCall![1].headers
  signIn('li')
  await apiPost({ url: 'grab' })
  expect(headers()).toEqual({ Authorization: 'Bearer li', 'Tenant-Id': '7', 'Content-Type': 'application/json' })
  // Without a `tenantId` in the profile the session has an empty one, and the header must be left
  // out rather than sent empty.
  keepSession({ ...session.value!, info: readSessionInfo({ userId: 'li' }) })
  // For a form, `fetch` itself sets the content type, because it must contain the boundary between
  // the parts.
  await apiUpload({ url: 'file', file: new File([], 'a.jpg') }, sent => sent)
  expect(headers()).toEqual({ Authorization: 'Bearer li' })
})

// Rows marked "reason" must reject, the others resolve. With parse 0 only `ok: false` is a
// refusal, so code 1 without `ok` still yields the envelope. A status other than 200 fails before
// the parse mode matters, and a blank `msg` is passed over for the text in `data`.
test.each([
  ['content', undefined, { ok: true, data: [1] }, 200, [1]],
  ['content', undefined, { ok: true }, 200, undefined],
  ['reason', undefined, { ok: false, msg: '已被抢单' }, 200, '已被抢单'],
  ['reason', undefined, 'gateway', 200, '接口错误'],
  ['envelope', 0, { code: 1, msg: '未注册' }, 200, { code: 1, msg: '未注册' }],
  ['envelope', 0, { ok: true, data: { data: [1] } }, 200, { ok: true, data: [1] }],
  ['reason', 0, { ok: false, msg: '未注册' }, 200, '未注册'],
  ['reason', undefined, { error_description: '无权访问' }, 403, '无权访问'],
  ['reason', 0, { code: 1, ok: false, data: { msg: '用户名或密码错误' } }, 200, '用户名或密码错误'],
  ['reason', undefined, { code: 1, data: { msg: '用户名或密码错误' } }, 424, '用户名或密码错误'],
  ['reason', undefined, { ok: false, msg: ' ', data: { message: '用户名或密码错误' } }, 200, '用户名或密码错误'],
  ['reason', 2, '<html>', 502, '未知错误'],
] as const)('a caller gets the %s (parse %s) of %j, status %i', async (what, parse, body, status, expected) => {
  answer(() => reply(body, status))
  const request = apiRequest({ url: 'x', parse }, sent => sent)
  if (what === 'reason') expect(await failureOf(request)).toMatchObject({ message: expected, $apiMeta: { statusCode: status } })
  else expect(await request).toEqual(expected)
})

test('a request with the placeholder of a shift isn\'t sent, but typed text may contain anything', async () => {
  answer(() => done('saved'))
  // A read with the placeholder resolves to undefined, as if there were no data, whereas a change
  // fails with the placeholder as its message, so that the user learns why nothing was saved.
  expect(await apiGet({ url: 'output', params: { planStartTimeX: '暂无排班' } })).toBeUndefined()
  expect((await failureOf(apiPost({ url: 'swap', data: { workDate: '网络超时' } })))?.message).toBe('网络超时')
  expect(sent()).toEqual([])
  expect(await apiPost({ url: 'fault', data: { description: '加载失败' } })).toBe('saved')
})

test('simultaneous equal requests share one response until something changes', async () => {
  answer(() => done({ rows: [1] }))
  const readRows = (sent: unknown) => sent as { rows: number[] }
  const [mine, yours] = await Promise.all([apiGet('list', readRows), apiGet('list', readRows)])
  // Sharing the response must not mean sharing the object: one caller's change to its rows would
  // otherwise show up at the other.
  mine.rows.push(2)
  expect(yours.rows).toEqual([1])
  expect(sent()).toEqual(['list'])

  const ofMill = { url: 'ofMill', params: { mill: 'A', day: '18' } }
  // Neither the order of the parameters nor an undefined one makes a request different.
  await Promise.all([apiGet(ofMill), apiGet({ ...ofMill, params: { day: '18', mill: 'A', kind: undefined } })])
  expect(sent().filter(path => path.startsWith('ofMill'))).toHaveLength(1)

  await Promise.all([apiGet('list'), apiPost({ url: 'grab' }), apiGet('list')])
  // One call is from the first part. The two reads here are equal, but the change between them
  // keeps the second from sharing the first one's response.
  expect(sent().filter(path => path === 'list')).toHaveLength(3)

  const grabbed = apiPost({ url: 'grab' })
  answer(path => (path === 'list' ? 'hangs' : done('')))
  // This read starts while the change is running, so its reply may be out of date. If the read
  // below joined it, that one would hang as well.
  void failureOf(apiGet('list'))
  await grabbed
  answer(() => done('without the task'))
  expect(await apiGet('list')).toBe('without the task')
})

describe('a session', () => {
  test('sends its token with every request, and renews it once for all that need it', async () => {
    signIn('li', 'old')
    answer((path, options) => {
      if (path.startsWith('auth/oauth2/token')) return fresh()
      // Each of the three requests is refused with the old token first. They must wait for the
      // same renewal and then be repeated, the change included, as the refused attempt did
      // nothing.
      return tokenOf(options) === 'Bearer new' ? done(path) : deadTicket()
    })
    expect(await Promise.all([apiGet('a'), apiGet('worktable/{jobType}/b'), apiPost({ url: 'c' })])).toEqual(['a', 'worktable/XSZZ/b', 'c'])
    expect(sent().filter(path => path.startsWith('auth'))).toHaveLength(1)
    expect(phone.send.mock.lastCall![1].headers).toMatchObject({ Authorization: 'Bearer new', 'Tenant-Id': '7' })
  })

  test('ends if the back end refuses to renew it, but not if the back end is unreachable', async () => {
    signIn('li')
    answer(path => (path.startsWith('auth') ? 'no connection' : deadTicket()))
    expect(await failureOf(apiGet('a'))).toMatchObject({ $isNetworkUnavailable: true })
    // None of these replies has a boolean `ok`, so they don't come from the back end itself and
    // say nothing about the token. The loop goes on with the same session, which has to survive
    // every round.
    for (const trouble of [[502, '<html>'], [429, {}], [200, '<html>the Wi-Fi asks for a sign-in of its own']] as const) {
      answer(path => (path.startsWith('auth') ? reply(trouble[1], trouble[0]) : deadTicket()))
      expect(await failureOf(apiGet('a'))).toBeDefined()
      expect(session.value, `after ${trouble[0]}`).toBeDefined()
    }

    // Now the renewal gets a reply with `ok: false`, which is a real refusal.
    answer(deadTicket)
    expect(await failureOf(apiGet('a'))).toMatchObject({ $noSession: true })
    expect(session.value).toBeUndefined()
  })

  test('ends if the back end refuses the renewed token, too', async () => {
    signIn('li')
    // The renewal succeeds each time, so a request that kept renewing after a refusal would never
    // end.
    answer(path => (path.startsWith('auth') ? fresh() : deadTicket()))
    expect(await failureOf(apiGet('a'))).toMatchObject({ $noSession: true })
    expect(session.value).toBeUndefined()
  })

  test('of the next user gets no response that the former user was waiting for', async () => {
    signIn('li')
    answer((_, options) => (tokenOf(options) === 'Bearer li' ? 'hangs' : done('of wang')))
    const ofLi = failureOf(apiGet('salary'))
    // Lets the first request get under way before its session ends.
    await nextTick()
    endSession()
    signIn('wang')
    // The address equals that of the pending request, which must not be shared across users.
    expect(await apiGet('salary')).toBe('of wang')
    expect(await ofLi).toMatchObject({ $isSessionInvalidated: true })
  })
})

test('a token renewed during a logout isn\'t used for anybody else', async () => {
  signIn('li')
  let renew!: (reply: Response) => void
  // The renewal stays open until the test calls `renew`, so that the logout can happen in between.
  phone.send.mockImplementation(async address => address.includes('token') ? new Promise(resolve => { renew = resolve }) : deadTicket())
  const ofLi = failureOf(apiGet('salary'))
  // Waits until the renewal has been requested. Ending the session sooner would not test a late
  // reply.
  await vi.waitUntil(() => renew)
  endSession()
  signIn('wang')
  renew(fresh())
  await ofLi
  // The late tokens belong to the former user. Storing them would let the next user act in that
  // user's name.
  expect(session.value).toMatchObject({ ticket: { accessToken: 'wang' }, info: { userId: 'wang' } })
})

describe('a request', () => {
  test('without a connection fails with that reason, and at once if the phone knows it is offline', async () => {
    answer(() => 'no connection')
    expect(await failureOf(apiPost({ url: 'grab' }))).toMatchObject({ $isNetworkUnavailable: true })
    phone.online.value = false
    expect(await failureOf(apiPost({ url: 'grab' }))).toMatchObject({ $isNetworkUnavailable: true })
    // A single call proves that the second request failed without being sent.
    expect(sent()).toEqual(['grab'])
  })

  test('without a response times out', async () => {
    // Has to come before the requests, whose timeouts would otherwise run in real time.
    vi.useFakeTimers()
    answer(() => 'hangs')
    // `changesData: false` marks a POST that only reads, which gets the same limit of 30 seconds
    // as a GET.
    const reads = [failureOf(apiGet('list')), failureOf(apiPost({ url: 'search', changesData: false }))]
    const photo = failureOf(apiUpload({ url: 'file', file: new File([], 'a.jpg') }, sent => sent))
    await vi.advanceTimersByTimeAsync(30_000)
    for (const failed of reads) expect(await failed).toMatchObject({ $isNetworkUnavailable: true, rawMessage: 'timeout' })
    // The race yields the text only if the upload is still pending. Its limit is reached after 30
    // + 270 = 300 seconds.
    expect(await Promise.race([photo, 'takes longer'])).toBe('takes longer')
    await vi.advanceTimersByTimeAsync(270_000)
    expect(await photo).toMatchObject({ rawMessage: 'timeout' })
  })

  test('that only reads is repeated if the phone has just woken up', async () => {
    vi.useFakeTimers()
    phone.inFront.value = false
    const list = apiGet('list')
    // A minute in the background is longer than the limit for a read, yet the request is neither
    // sent nor timed out, since it waits for the app to be in front.
    await vi.advanceTimersByTimeAsync(60_000)
    expect(sent()).toEqual([])

    // The mock records a call before answering it, so the length is 1 during the first attempt,
    // which fails, and 2 during the repetition.
    answer(() => (sent().length === 1 ? 'no connection' : done('shown')))
    phone.inFront.value = true
    await vi.advanceTimersByTimeAsync(1200)
    expect(await list).toBe('shown')

    answer(() => 'no connection')
    expect(await failureOf(apiPost({ url: 'grab' }))).toBeDefined()
    // The read appears twice, the change once: repeating a change could carry it out twice.
    expect(sent()).toEqual(['list', 'list', 'grab'])
  })
})

describe('a change may have arrived at the back end', () => {
  const page = (status: number) => () => new Response('<html>', { status })
  // The last column is the expected mark, which is true or missing, not false. An envelope with
  // `ok: false` is a definite answer even with status 500, and 413 means that the content was too
  // large to be passed on.
  test.each<[string, () => Response | 'no connection', boolean | undefined]>([
    ['when the line breaks', () => 'no connection', true],
    ['when a gateway answers', page(502), true],
    ['when the page of a Wi-Fi answers', page(200), true],
    ['but not when the back end refuses it', () => reply({ ok: false, msg: 'taken' }, 500), undefined],
    ['but not when a proxy has refused it', page(413), undefined],
  ])('%s', async (_, answered, expected) => {
    answer(answered)
    expect((await failureOf(apiPost({ url: 'report' })))!.$mayHaveArrived).toBe(expected)
  })

  test('unless the request only reads or the phone knew that it was offline', async () => {
    answer(page(502))
    expect((await failureOf(apiGet('list')))!.$mayHaveArrived).toBeUndefined()
    phone.online.value = false
    expect((await failureOf(apiPost({ url: 'report' })))!.$mayHaveArrived).toBeUndefined()
  })
})

test('the details of a failed request contain no secrets', async () => {
  answer(() => reply({ ok: false, msg: '密码错误', data: { access_token: 'S1', factoryCode: '100201' } }))
  // Each secret is in another place: S1 in the reply, S2 in the content, S3 in the address, S4 in
  // the query parameters and S5 in a header. The user name and factory code must remain, so that
  // the details still help to find the cause.
  const data = new URLSearchParams({ username: 'li', password: 'S2' })
  const error = await failureOf(apiPost({ url: 'login?code=S3', params: { smsCode: 'S4' }, data, header: { Cookie: 'S5' } }))
  const told = JSON.stringify(error!.$apiMeta)
  expect(told).not.toMatch(/S\d/)
  expect(told).toContain('li')
  expect(told).toContain('100201')
})

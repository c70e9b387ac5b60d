/*
 * Checks that users stay signed in while their tokens expire, get renewed or are refused.
 * `simulate` plays a back end behind `send` that issues numbered tokens and accepts only the
 * latest access token until its end. The clock moves only when a test sets it, so hours pass at
 * once, and `work` replaces the app's timer by calling `renewOldTicket` at each step. Tests with
 * troubles first sign in at the simulated back end and then wrap its answers, so the login itself
 * succeeds. Call `simulate` before signing in, and once per test.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { apiGet, apiPost } from '../../requests/api'
import { clients } from '../../settings'
import { endSession, keepSession, session } from '../current'
import { useSystemStore } from '../system'
import { checkEvery, renewOldTicket } from '../tickets'

const send = vi.hoisted(() => vi.fn<(address: string, options: RequestInit) => Promise<Response>>())
vi.mock('@/platform', async importActual =>
  ({ ...await importActual<object>(), send, showToast() {}, storage: { get() {}, set() {}, remove() {} } }))

const minute = 60_000
const hour = 60 * minute

/**
 * With `life` alone, the back end replaces the refresh token at each renewal, tells how long
 * tokens last and refuses them with 424.
 */
interface BackEnd {
  /** How long an access token is valid, in milliseconds. */
  life: number
  /** When the back end sends a refresh token. Default: always, and the one before becomes invalid. */
  refreshes?: 'at the login' | 'never'
  /** Whether replies lack `expires_in`, or hold -1 there. */
  hidesLife?: boolean | -1
  /** The status of a refused token. */
  refusal?: 401 | 424
}

/** Simulates a back end that binds its tokens to the client that got them. Returns the number of renewals so far. */
function simulate({ life, refreshes, hidesLife, refusal = 424 }: BackEnd) {
  // `issued` numbers the tokens, so the login gets `access1` and `refresh1`. `owner` is the
  // Authorization header of the client that got the latest ones.
  let [issued, renewals, endsAt, owner] = [0, 0, 0, '']
  const headerOf = (options: RequestInit) => (options.headers as Record<string, string>).Authorization
  const reply = (data: unknown, status = 200) =>
    new Response(JSON.stringify(status === 200 ? { ok: true, data } : { ok: false, msg: '登录已过期' }), { status })

  send.mockImplementation(async (address, options) => {
    if (address.includes('zlSsoDecrypt')) return reply('li')
    if (!address.includes('oauth2/token')) {
      // A token is invalid from the very moment it ends, and as soon as a newer one has been
      // issued.
      if (headerOf(options) !== `Bearer access${issued}` || Date.now() >= endsAt) return reply(null, refusal)
      return reply({ userId: '1', username: 'li' })
    }
    const asked = Object.fromEntries(options.body as URLSearchParams)
    const isRenewal = asked.grant_type === 'refresh_token'
    // After two renewals `issued` is 3. By default only `refresh3` is valid then, but a back end
    // that sends a refresh token just at the login still expects `refresh1`.
    const valid = refreshes ? 'refresh1' : `refresh${issued}`
    // Comparing the header with `owner` makes a renewal fail if the app presents another client
    // than at the login.
    if (isRenewal && (headerOf(options) !== owner || asked.refresh_token !== valid)) return reply(null, 400)
    owner = headerOf(options)!
    issued++
    if (isRenewal) renewals++
    endsAt = Date.now() + life
    const sendsRefresh = !refreshes || (refreshes === 'at the login' && !isRenewal)
    // With `hidesLife` -1, `expires_in` is -1, since -1 is truthy. Without `hidesLife`, 12 hours
    // become 43200 seconds.
    return reply({
      access_token: `access${issued}`,
      ...sendsRefresh && { refresh_token: `refresh${issued}` },
      ...hidesLife !== true && { expires_in: hidesLife || life / 1000 },
    })
  })
  return () => renewals
}

/** Uses the app for some hours. Returns how many of them the user was signed in. */
async function work(hours: number) {
  for (let passed = 0; passed < hours * hour; passed += checkEvery) {
    vi.setSystemTime(Date.now() + checkEvery)
    // A failure isn't reported here. What counts is whether the session still exists after the
    // request below.
    await renewOldTicket().catch(() => {})
    if (session.value) await apiGet('figures').catch(() => {})
    // `passed` doesn't include the current step yet, so the result may be one `checkEvery` short.
    if (!session.value) return passed / hour
  }
  return hours
}

beforeEach(() => {
  // Only `Date` is faked. Real timers keep running, so nothing that waits for one gets stuck.
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.spyOn(console, 'warn').mockReturnValue()
  setActivePinia(createPinia())
})
afterEach(() => {
  // Otherwise the next test would start with a session whose tokens its own back end never issued.
  endSession()
  vi.useRealTimers()
})

const signIns = {
  password: () => useSystemStore().login('li', 'mill1234'),
  'another app': () => useSystemStore().loginBySso('handover'),
  /** Older versions didn't store the client. */
  'another app, in an older version': async () => {
    await useSystemStore().loginBySso('handover')
    // Removes `client` from the ticket. The renewal must still present the client of the handover,
    // or the simulated back end answers 400.
    const { client: _, ...ticket } = session.value!.ticket
    keepSession({ ...session.value!, ticket })
  },
}

// In 50 hours, 200 renewals are one every 15 minutes, before the 20 minutes of the token are over.
// If the back end hides the life, the app learns of the end from a refusal, so it renews every 20
// minutes: 150 times.
test.each<[keyof typeof signIns, BackEnd, renewals: number]>([
  ['password', { life: 12 * hour }, 4],
  ['password', { life: 12 * hour, refreshes: 'at the login' }, 4],
  ['password', { life: 12 * hour, hidesLife: true, refusal: 401 }, 4],
  ['password', { life: 20 * minute }, 200],
  ['password', { life: 20 * minute, refreshes: 'at the login' }, 200],
  ['password', { life: 20 * minute, hidesLife: true }, 150],
  ['another app', { life: 12 * hour }, 4],
  ['another app', { life: 20 * minute, refreshes: 'at the login' }, 200],
  ['another app, in an older version', { life: 12 * hour }, 4],
])('a user signed in by %s stays signed in for two days, with tokens of %o', async (way, backEnd, renewals) => {
  const countRenewals = simulate(backEnd)
  await signIns[way]()
  expect(await work(50)).toBe(50)
  expect(countRenewals()).toBe(renewals)
})

test.each<Partial<BackEnd>>([
  {}, { hidesLife: true }, { hidesLife: true, refusal: 401 },
])('a phone that sleeps between a renewal and the repeated request keeps its user signed in (%o)', async backEnd => {
  const countRenewals = simulate({ life: 20 * minute, ...backEnd })
  await signIns.password()
  vi.setSystemTime(Date.now() + hour)
  const answer = send.getMockImplementation()!
  send.mockImplementation(async (address, options) => {
    // As long as there has been exactly one renewal, each request arrives an hour late, so the
    // renewed token has expired before the repeated request uses it. After the second renewal the
    // clock stands still, and the request succeeds.
    if (countRenewals() === 1) vi.setSystemTime(Date.now() + hour)
    return answer(address, options)
  })
  expect(await apiGet('figures')).toBeDefined()
  expect(countRenewals()).toBe(2)
})

test('without a refresh token, the user stays signed in as long as the token is valid', async () => {
  simulate({ life: 12 * hour, refreshes: 'never' })
  await signIns.password()
  // With 0 digits, `toBeCloseTo` accepts a difference of less than half an hour, which leaves room
  // for the length of a step.
  expect(await work(20)).toBeCloseTo(12, 0)
})

type Refusal = readonly [status: number, body: string]
/**
 * `ok: false` marks a reply of the back end itself. Proxies and gateways send other bodies, even
 * with the same status.
 */
const ownRefusal = (status: number): Refusal => [status, '{"ok":false,"msg":"登录已过期"}']

interface Trouble {
  /** The replies of the back end by their paths. Other requests succeed. */
  refusals: Record<string, Refusal>
  /** Whether the user stays signed in, with and without a refresh token. */
  stays: [boolean, boolean]
  /** The number of renewals, if there is a refresh token. */
  renewals: number
}

const everywhere = ''
const renewal = 'oauth2/token'
/**
 * A 401 is ambiguous: it may concern the endpoint or the token. The app asks `user/info` and
 * renews only if that is refused too, so there is no renewal if it succeeds or answers 503. A 424
 * leads to a renewal at once. If that fails, the session ends when the back end has refused it,
 * but survives an HTML page or a gateway's error, provided there is a refresh token.
 */
const troubles: Record<string, Trouble> = {
  'an endpoint answers 401, since the user lacks a right': { refusals: { figures: ownRefusal(401) }, stays: [true, true], renewals: 0 },
  'the back end has ended the session (401)': { refusals: { [everywhere]: ownRefusal(401) }, stays: [false, false], renewals: 1 },
  'the back end has ended the session (424)': { refusals: { [everywhere]: ownRefusal(424) }, stays: [false, false], renewals: 1 },
  'the back end has ended the session (401), but can\'t tell': {
    refusals: { figures: ownRefusal(401), 'user/info': [503, ''] }, stays: [true, true], renewals: 0,
  },
  'the renewal is refused with 404': {
    refusals: { [renewal]: ownRefusal(404), figures: ownRefusal(424) }, stays: [false, false], renewals: 1,
  },
  'the renewal is refused without a reason': {
    refusals: { [renewal]: [403, ''], figures: ownRefusal(424) }, stays: [false, false], renewals: 1,
  },
  'a proxy answers the renewal': {
    refusals: { [renewal]: [403, '<html>Access denied'], figures: ownRefusal(424) }, stays: [true, false], renewals: 1,
  },
  'a gateway answers the renewal with 404': {
    refusals: { [renewal]: [404, '{"error":"Not Found"}'], figures: ownRefusal(424) }, stays: [true, false], renewals: 1,
  },
  'a gateway answers the renewal with 503': {
    refusals: { [renewal]: [503, ''], figures: ownRefusal(424) }, stays: [true, false], renewals: 1,
  },
}

describe.each<BackEnd>([
  { life: 12 * hour },
  { life: 12 * hour, hidesLife: true },
  { life: 12 * hour, hidesLife: -1 },
  { life: 12 * hour, refreshes: 'never' },
  { life: 12 * hour, refreshes: 'never', hidesLife: true },
])('with tokens of %o, only a refused session ends', backEnd => {
  test.each(Object.entries(troubles))('when %s', async (_, { refusals, stays, renewals }) => {
    simulate(backEnd)
    await signIns.password()
    const answer = send.getMockImplementation()!
    // Forgets the requests of the login, whose token request would otherwise count as a renewal.
    // The simulated answers stay in place.
    send.mockClear()
    send.mockImplementation(async (address, options) => {
      const [, refusal] = Object.entries(refusals).find(([path]) => address.includes(path)) ?? []
      return refusal ? new Response(refusal[1], { status: refusal[0] }) : answer(address, options)
    })
    // Among these back ends, `refreshes` is either missing or 'never', so its absence means that
    // there is a refresh token.
    const hasRefreshToken = !backEnd.refreshes
    await expect(apiPost({ url: 'figures' })).rejects.toThrow()
    expect(!!session.value).toBe(stays[hasRefreshToken ? 0 : 1])
    const sentTo = (path: string) => send.mock.calls.filter(([address]) => address.includes(path))
    expect(sentTo(renewal)).toHaveLength(hasRefreshToken ? renewals : 0)
    // No trouble ends with a successful renewal, so the POST must not be sent a second time.
    expect(sentTo('figures')).toHaveLength(1)

    // The trouble is over. A session that was kept must still work, and its `access1` is valid,
    // since the failed renewals never reached the simulated back end.
    send.mockImplementation(answer)
    if (session.value) expect(await apiGet('figures')).toBeDefined()
  })
})

test('the first requests after a night are sent only once, after a renewal', async () => {
  simulate({ life: 12 * hour })
  await signIns.password()
  vi.setSystemTime(Date.now() + 13 * hour)
  send.mockClear()
  await Promise.all([apiGet('figures'), apiGet('tasks'), apiGet('wages')])
  // The app knows that 12 hours have passed, so it renews before sending anything. All three
  // requests wait for the same renewal instead of being refused first.
  expect(send.mock.calls.map(([address]) => address.split('/').at(-1))).toEqual(['token', 'figures', 'tasks', 'wages'])
})

test('simultaneous requests refused with 401 ask only once whether the token is still valid', async () => {
  // With the life hidden, the app can't know that the token has expired. All three requests go out
  // and are refused, and they must share one check and one renewal.
  const countRenewals = simulate({ life: 12 * hour, hidesLife: true, refusal: 401 })
  await signIns.password()
  vi.setSystemTime(Date.now() + 13 * hour)
  send.mockClear()
  await Promise.all([apiGet('figures'), apiGet('tasks'), apiGet('wages')])
  expect(send.mock.calls.filter(([address]) => address.includes('user/info'))).toHaveLength(1)
  expect(countRenewals()).toBe(1)
})

test('the app remembers which client got its tokens, but doesn\'t store the secret of the client', async () => {
  simulate({ life: hour })
  await signIns['another app']()
  // Searches the whole session, so the secret would be found in any field.
  expect(JSON.stringify(session.value)).not.toContain(clients.sso)
})

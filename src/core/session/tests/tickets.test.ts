import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiGet } from '../../requests/api'
import { clients } from '../../settings'
import { endSession, keepSession, session } from '../current'
import { useSystemStore } from '../system'
import { checkEvery, renewOldTicket } from '../tickets'

const send = vi.hoisted(() => vi.fn<(address: string, options: RequestInit) => Promise<Response>>())
vi.mock('@/platform', async importActual =>
  ({ ...await importActual<object>(), send, showToast() {}, storage: { get() {}, set() {}, remove() {} } }))

const minute = 60_000
const hour = 60 * minute

interface BackEnd {
  /** How long an access token is valid, in milliseconds. */
  life: number
  /** When the back end sends a refresh token. Default: always, and the one before becomes invalid. */
  refreshes?: 'at the login' | 'never'
  /** Whether replies lack `expires_in`. */
  hidesLife?: boolean
  /** The status of a refused token. */
  refusal?: 401 | 424
}

/** Simulates a back end that binds its tokens to the client that got them. Returns the number of renewals so far. */
function simulate({ life, refreshes, hidesLife, refusal = 424 }: BackEnd) {
  let [issued, renewals, endsAt, owner] = [0, 0, 0, '']
  const headerOf = (options: RequestInit) => (options.headers as Record<string, string>).Authorization
  const reply = (data: unknown, status = 200) =>
    new Response(JSON.stringify(status === 200 ? { ok: true, data } : { ok: false, msg: '登录已过期' }), { status })

  send.mockImplementation(async (address, options) => {
    if (address.includes('zlSsoDecrypt')) return reply('li')
    if (!address.includes('oauth2/token')) {
      if (headerOf(options) !== `Bearer access${issued}` || Date.now() >= endsAt) return reply(null, refusal)
      return reply({ userId: '1', username: 'li' })
    }
    const asked = Object.fromEntries(options.body as URLSearchParams)
    const isRenewal = asked.grant_type === 'refresh_token'
    const valid = refreshes ? 'refresh1' : `refresh${issued}`
    if (isRenewal && (headerOf(options) !== owner || asked.refresh_token !== valid)) return reply(null, 400)
    owner = headerOf(options)!
    issued++
    if (isRenewal) renewals++
    endsAt = Date.now() + life
    const sendsRefresh = !refreshes || (refreshes === 'at the login' && !isRenewal)
    return reply({
      access_token: `access${issued}`,
      ...sendsRefresh && { refresh_token: `refresh${issued}` },
      ...!hidesLife && { expires_in: life / 1000 },
    })
  })
  return () => renewals
}

/** Uses the app for some hours. Returns how many of them the user was signed in. */
async function work(hours: number) {
  for (let passed = 0; passed < hours * hour; passed += checkEvery) {
    vi.setSystemTime(Date.now() + checkEvery)
    await renewOldTicket().catch(() => {})
    if (session.value) await apiGet('figures').catch(() => {})
    if (!session.value) return passed / hour
  }
  return hours
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.spyOn(console, 'warn').mockReturnValue()
  setActivePinia(createPinia())
})
afterEach(() => {
  endSession()
  vi.useRealTimers()
})

const signIns = {
  password: () => useSystemStore().login('li', 'mill1234'),
  'another app': () => useSystemStore().loginBySso('handover'),
  /** Older versions didn't store the client. */
  'another app, in an older version': async () => {
    await useSystemStore().loginBySso('handover')
    const { client: _, ...ticket } = session.value!.ticket
    keepSession({ ...session.value!, ticket })
  },
}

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

test.each([false, true])('a phone that sleeps between a renewal and the repeated request keeps its user signed in (hidden life: %s)', async hidesLife => {
  const countRenewals = simulate({ life: 20 * minute, hidesLife })
  await signIns.password()
  vi.setSystemTime(Date.now() + hour)
  const answer = send.getMockImplementation()!
  send.mockImplementation(async (address, options) => {
    if (countRenewals() === 1) vi.setSystemTime(Date.now() + hour)
    return answer(address, options)
  })
  expect(await apiGet('figures')).toBeDefined()
  expect(countRenewals()).toBe(2)
})

test.each([
  [403, '<html>Access denied'],
  [404, '{"error":"Not Found"}'],
])('a renewal that a proxy or gateway answers with %i keeps the user signed in', async (status, body) => {
  simulate({ life: 20 * minute })
  await signIns.password()
  vi.setSystemTime(Date.now() + hour)
  const answer = send.getMockImplementation()!
  send.mockImplementation(async (address, options) => address.includes('oauth2/token') ? new Response(body, { status }) : answer(address, options))
  await expect(apiGet('figures')).rejects.toThrow()
  send.mockImplementation(answer)
  expect(await apiGet('figures')).toBeDefined()
})

test('without a refresh token, the user stays signed in as long as the token is valid', async () => {
  simulate({ life: 12 * hour, refreshes: 'never' })
  await signIns.password()
  expect(await work(20)).toBeCloseTo(12, 0)
})

test('without a refresh token, the user stays signed in if a single endpoint answers 401', async () => {
  simulate({ life: 12 * hour, refreshes: 'never' })
  await signIns.password()
  send.mockResolvedValueOnce(new Response('{"ok":false,"msg":"无权访问"}', { status: 401 }))
  await expect(apiGet('figures')).rejects.toThrow('无权访问')
  expect(await apiGet('figures')).toBeDefined()
})

test('an endpoint that refuses valid tokens with 401 has them renewed only once, until they expire', async () => {
  const countRenewals = simulate({ life: 12 * hour, refusal: 401 })
  await signIns.password()
  const answer = send.getMockImplementation()!
  send.mockImplementation(async (address, options) =>
    address.includes('wages') ? new Response('{"ok":false,"msg":"无权访问"}', { status: 401 }) : answer(address, options))
  for (const _ of ['once', 'again']) await expect(apiGet('wages')).rejects.toThrow('无权访问')
  expect(countRenewals()).toBe(1)

  send.mockImplementation(answer)
  vi.setSystemTime(Date.now() + 13 * hour)
  expect(await apiGet('wages')).toBeDefined()
})

test('the app remembers which client got its tokens, but doesn\'t store the secret of the client', async () => {
  simulate({ life: hour })
  await signIns['another app']()
  expect(JSON.stringify(session.value)).not.toContain(clients.sso)
})

/*
 * Checks how people log in and how long their tokens last. `ask` hands a request straight to
 * `answer` and returns the status and envelope even of a refusal, so that both can be compared;
 * `signIn` builds the usual password login on it. The tests get a token or a code, move the clock
 * or end a session, and then see what is still accepted. Each test makes its own world, so locks
 * and used codes don't carry over.
 */
import { createCipheriv } from 'node:crypto'
import { parseEnv } from 'node:util'
import { readFileSync } from 'node:fs'
import { describe, expect, it } from 'vitest'
import { answer, type Envelope } from '../answer'
import { personBy } from '../world/people/people'
import { demoAccounts, demoPassword } from '../world/session/accounts'
import { writeHandover } from '../world/session/tokens'
import { smsCodes } from '../world/session/smsCodes'
import { HOUR, MINUTE, writeTime } from '../clock'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

/**
 * Read from the working directory, so the tests have to be started where `.env` lies; without it
 * none of them can run.
 */
const key = parseEnv(readFileSync('.env', 'utf8')).VITE_PASSWORD_KEY!
/**
 * The same 16 bytes serve as key and initial vector, as the login expects. CFB needs no padding,
 * so `update` returns the whole text and `final` would add nothing.
 */
const encrypt = (password: string) => createCipheriv('aes-128-cfb', key, key).update(password).toString('base64')

async function ask(
  world: ReturnType<typeof createWorld>,
  method: string,
  path: string,
  { token, client, ...body }: Record<string, string> = {},
) {
  // A token goes before a client; with neither of them the header stays undefined.
  const headers = { authorization: token ? `Bearer ${token}` : client && `Basic ${btoa(client)}` }
  const { status, content } = await answer(world, { method, path, headers, body })
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  return { status, ...(content as Envelope) } as Envelope & { status: number, data: any }
}
const signIn = (world: ReturnType<typeof createWorld>, username: string, password = demoPassword) =>
  ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'password', username, password: encrypt(password) })

it('every demo account except the locked one can log in and has a complete profile', async () => {
  const world = createWorld()
  const accounts = demoAccounts(world)
  // Accounts can share a role, so the set counts each role once.
  expect(new Set(accounts.map(({ post }) => post.roleCode).filter(code => !/HQGLY|VISITOR/.test(code))).size).toBe(56)

  for (const { username } of accounts.filter(account => account.username !== 'locked')) {
    const { data: tokens } = await signIn(world, username)
    const { data: profile } = await ask(world, 'GET', 'admin/user/info', { token: tokens.access_token })
    expect(profile, username).toMatchObject({ username })
    for (const field of ['userId', 'tenantId', 'factoryCode', 'parkCode'])
      expect(profile[field], `${username} ${field}`).toBeTruthy()
    expect(profile.roleList[0].roleCode).toBeTruthy()
  }
  expect((await signIn(world, 'locked')).msg).toContain('用户帐号已被锁定')
})

it('several wrong passwords lock an account for a while', async () => {
  const world = createWorld()
  await signIn(world, 'xsdcg', 'wrong')
  await signIn(world, 'xsdcg') // A successful login resets the number of wrong passwords.
  // Four wrong ones in a row get the plain message. The fifth, below, locks the account, so that
  // even the right password is refused.
  for (let time = 0; time < 4; time++) expect((await signIn(world, 'xsdcg', 'wrong')).msg).toBe('用户名或密码错误')
  await signIn(world, 'xsdcg', 'wrong')
  expect((await signIn(world, 'xsdcg')).msg).toContain('用户帐号已被锁定')
  world.clock.advance(HOUR)
  // After the hour the count starts afresh: one wrong password doesn't lock the account again.
  expect((await signIn(world, 'xsdcg', 'wrong')).msg).toBe('用户名或密码错误')
  expect((await signIn(world, 'xsdcg')).ok).toBe(true)
})

it('a locked account can\'t log in by any other way', async () => {
  const world = createWorld()
  const { phone } = personBy(world, 'username', 'locked')!
  // Puts a fresh, unused code into the store, so that the lock alone can be the reason for the
  // refusal.
  smsCodes(world).push({ phone, code: '1234', sentAt: writeTime(world.now()), isUsed: false })
  expect((await ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'mobile', mobile: `SMS@${phone}`, code: '1234' })).msg).toContain(
    '已被锁定',
  )
})

describe('an SMS code', () => {
  const phoneWithCodes = (world: World) => {
    const { get, person: { phone } } = phoneOf(world, 'xswxg')
    return {
      send: () => get('admin/sysMessage/send/smsCode', { mobile: phone }),
      // The default is worked out at each call, so `enter` uses the newest code; without a `send`
      // before it there is none, and it throws.
      enter: (code = smsCodes(world).at(-1)!.code) =>
        ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'mobile', mobile: `SMS@${phone}`, code }),
      reset: (code: string) => ask(world, 'PUT', 'admin/register/password', { mobile: phone, code, password: encrypt('spindle12') }),
    }
  }

  it('expires after a few minutes', async () => {
    const world = createWorld()
    const { send, enter } = phoneWithCodes(world)
    await send()
    world.clock.advance(6 * MINUTE)
    expect((await enter()).msg).toBe('验证码已失效，请重新获取')
  })

  it('that is new gives no new tries, until half an hour after the last wrong one', async () => {
    const world = createWorld()
    const { send, enter, reset } = phoneWithCodes(world)
    // Logins and password resets take turns, which shows that they share one count of wrong codes,
    // although each try follows a new code.
    for (const tryOut of [enter, reset, enter, reset, enter]) {
      await send()
      expect((await tryOut('0')).msg).toBe('验证码错误')
      world.clock.advance(5 * MINUTE)
    }
    // The last wrong try was 5 minutes ago. The right code is now refused too, but that doesn't
    // lengthen the wait: 5 + 25 minutes make the half hour, after which a new code works.
    expect((await enter()).msg).toContain('次数过多')
    await expect(send()).rejects.toThrow('次数过多')
    world.clock.advance(25 * MINUTE)
    await send()
    expect((await enter()).ok).toBe(true)
  })
})

describe('a token', () => {
  it.each([
    ['a logout', (world, token) => ask(world, 'DELETE', 'auth/token/logout', { token })],
    ['its expiry', world => world.clock.advance(13 * HOUR)],
    ['the mill has ended all sessions', world => world.switches.expire()],
  ] as [string, (world: ReturnType<typeof createWorld>, token: string) => unknown][])('is invalid after %s', async (_, end) => {
    const world = createWorld()
    const { data: { access_token: token } } = await signIn(world, 'xswxg')
    await end(world, token)
    expect(await ask(world, 'GET', 'admin/user/info', { token })).toMatchObject({ status: 424, ok: false })
  })

  it('ends with its session, however often it was renewed', async () => {
    const world = createWorld()
    const renew = (refresh_token: string) => ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'refresh_token', refresh_token })
    const { data: first } = await signIn(world, 'xswxg')
    const { data: second } = await renew(first.refresh_token)
    // The first refresh token is used for the renewal and the second access token for the logout.
    // Both refresh tokens must then fail, as they belong to one session.
    await ask(world, 'DELETE', 'auth/token/logout', { token: second.access_token })
    expect([(await renew(first.refresh_token)).status, (await renew(second.refresh_token)).status]).toEqual([424, 424])
    expect((await signIn(world, 'xswxg')).ok).toBe(true)
  })

  it('ends with the password, except on the phone that changed it', async () => {
    const world = createWorld()
    const [own, other] = [await signIn(world, 'xswxg'), await signIn(world, 'xswxg')].map(({ data }) => data)
    // Puts the change of the password clearly later than both logins.
    world.clock.advance(MINUTE)
    await ask(world, 'PUT', 'admin/user/password', {
      token: own.access_token, oldPassword: encrypt(demoPassword), newPassword: encrypt('spindle12'),
    })
    const isValid = async (token: string) => (await ask(world, 'GET', 'admin/user/info', { token })).ok
    expect([await isValid(own.access_token), await isValid(other.access_token)]).toEqual([true, false])
    expect((await ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'refresh_token', refresh_token: other.refresh_token })).ok).toBe(false)
    expect(await isValid((await signIn(world, 'xswxg', 'spindle12')).data.access_token)).toBe(true)
  })

  it('can be renewed only by the OAuth client that got it', async () => {
    const world = createWorld()
    const { data } = await ask(world, 'POST', 'auth/oauth2/token', {
      client: 'sso:sso', grant_type: 'password', username: 'xswxg', password: encrypt(demoPassword),
    })
    const renew = async (client: string) =>
      (await ask(world, 'POST', 'auth/oauth2/token', { client, grant_type: 'refresh_token', refresh_token: data.refresh_token })).ok
    // The wrong client comes first: its refused try must not use up the token for the right one.
    expect([await renew('app:app'), await renew('sso:sso')]).toEqual([false, true])
  })

  it('can be renewed', async () => {
    const world = createWorld()
    const { data: old } = await signIn(world, 'xswxg')
    // 13 hours end the access token but not the refresh token, which in turn isn't accepted in
    // place of an access token.
    world.clock.advance(13 * HOUR)
    const { data: fresh } = await ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'refresh_token', refresh_token: old.refresh_token })
    expect((await ask(world, 'GET', 'admin/user/info', { token: fresh.access_token })).ok).toBe(true)
    expect((await ask(world, 'GET', 'admin/user/info', { token: fresh.refresh_token })).status).toBe(424)
  })
})

it('an SMS code or a hand-over allows one login only', async () => {
  const world = createWorld()
  const enter = async (mobile: string, code = '') =>
    (await ask(world, 'POST', 'auth/oauth2/token', { grant_type: 'mobile', mobile, code })).ok
  const {
    get,
    post,
    person: { phone },
  } = phoneOf(world, 'xsdcg')
  await get('admin/sysMessage/send/smsCode', { mobile: phone })
  const key = await post<string>('auth/token/zlSsoDecrypt', writeHandover(world, 'xsdcg'))
  // The bare user name opens nothing; it takes the key that was given in exchange for the written
  // hand-over.
  expect(await enter('SSO@xsdcg')).toBe(false)
  // These are functions because each way is tried twice in a row: the first call uses up the code
  // or key.
  for (const comeIn of [() => enter(`SMS@${phone}`, smsCodes(world)[0]!.code), () => enter(`SSO@${key}`)])
    expect([await comeIn(), await comeIn()]).toEqual([true, false])
})

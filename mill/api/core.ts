/*
 * Logs users in and out and changes their passwords. A password or mobile grant leads to a person
 * and then through openSession to tokens, while a refresh grant issues new tokens for a running
 * session. An SSO login takes two calls: zlSsoDecrypt stores the user's name under a random key,
 * and checkMobile uses that key up. Wrong tries are counted by phone number for codes and by
 * userId for passwords.
 */
import { randomUUID } from 'node:crypto'
import { MINUTE, readTime } from '../clock'
import { endpoints, open, refuse } from '../endpoints'
import { readPassword } from '../password'
import type { World } from '../world'
import { levelAt, totalOf, visits } from '../world/people/growth'
import { type Person, personBy } from '../world/people/people'
import { accounts, bearer, passwordOf, profileOf } from '../world/session/accounts'
import { checkNumber, smsCodes } from '../world/session/smsCodes'
import { accountClosed, endOtherSessions, endSession, issueTokens, readHandover, readToken } from '../world/session/tokens'
import { addWrongTry, forgetWrongTries, isLocked } from '../world/session/wrongTries'

const codeLife = 5 * MINUTE

/**
 * Checks an SMS code. Only the latest code sent to a phone number is valid, only once, and only for a limited time.
 * Wrong codes lock the number for a while, also for new codes.
 */
function checkSmsCode(world: World, phone: string, code: string) {
  const latest = smsCodes(world).findLast(message => message.phone === phone)
  // A used or missing code fails without counting as a wrong try.
  if (!latest || latest.isUsed) return false
  checkNumber(world, phone)
  // A code is still valid at exactly five minutes. An expired one is refused before the
  // comparison, so it adds no wrong try.
  if (world.now().getTime() - readTime(latest.sentAt).getTime() > codeLife) refuse('验证码已失效，请重新获取')
  if (latest.code !== code) {
    addWrongTry(world, phone)
    return false
  }
  latest.isUsed = true
  forgetWrongTries(world, phone)
  return true
}

function checkPassword(world: World, person: Person | undefined, sent: unknown): Person {
  // An unknown name gets the same answer as a wrong password, so the reply does not tell which of
  // them was wrong.
  if (!person) refuse('用户名或密码错误')
  const { userId } = person
  // Comes before the comparison, so a correct password does not open a locked account.
  if (isLocked(world, userId)) refuse('用户帐号已被锁定，请联系管理员')
  if (readPassword(sent) !== passwordOf(world, person)) {
    addWrongTry(world, userId)
    // Asks again because the try just added may have locked the account, and the user then learns
    // it at once.
    refuse(isLocked(world, userId) ? '用户帐号已被锁定，请30分钟后再试' : '用户名或密码错误')
  }
  forgetWrongTries(world, userId)
  return person
}

interface MobileGrant { mobile: string, code: string, socialCode?: string }

/**
 * Checks a login without a password. `mobile` holds "SMS@" and a phone number, "SSO@" and the key of a user whom
 * another app has verified, or "WX@" and a WeChat identity.
 */
function checkMobile(world: World, { mobile, code, socialCode }: MobileGrant): Person {
  const { verifiedNames, userIdsByWechat } = accounts(world)
  const [way, name = ''] = String(mobile).split('@')
  if (way === 'SSO') {
    const username = verifiedNames.get(name)
    // Deleted before the lookup, so a key works for one login only.
    verifiedNames.delete(name)
    return personBy(world, 'username', username ?? '') ?? refuse('SSO Token 无效')
  }
  // An unknown WeChat identity is refused with JSON that holds its socialCode. When the client
  // sends this code along with an SMS login, it is linked to the user below, and the next WX login
  // finds that user.
  if (way === 'WX') {
    return personBy(world, 'userId', userIdsByWechat.get(name) ?? '')
      ?? refuse(JSON.stringify({ socialType: 'WX', socialCode: name, socialNickname: '棉花朵朵', socialHeadImgUrl: '' }))
  }
  // The code is checked first and is used up even if no person has this phone number.
  const person = (checkSmsCode(world, name, code) && personBy(world, 'phone', name)) || refuse('验证码错误')
  if (socialCode) userIdsByWechat.set(socialCode, person.userId)
  return person
}

/** Logs in a person whose password or code was correct. Refuses closed and locked accounts. */
function openSession(world: World, person: Person, client: string) {
  if (person.hasLeft) refuse(accountClosed)
  if (person.username === 'locked') refuse('用户帐号已被锁定，请联系管理员')
  return issueTokens(world, person, { id: randomUUID(), client })
}

/** Returns the name of the OAuth client that sends a request. */
const clientOf = (authorization = '') => Buffer.from(authorization.replace(/^Basic /i, ''), 'base64').toString().split(':')[0]!

export default endpoints({
  'POST admin/sysLogin': ({ world, user }) => void visits(world).push({ user, at: world.now() }),

  'POST auth/oauth2/token': open(({ world, body, headers }) => {
    const asking = clientOf(headers.authorization)
    if (body.grant_type === 'password')
      return openSession(world, checkPassword(world, personBy(world, 'username', body.username), body.password), asking)
    if (body.grant_type === 'mobile')
      return openSession(world, checkMobile(world, body), asking)
    if (body.grant_type === 'refresh_token') {
      const { person, session: id, client } = readToken(world, String(body.refresh_token), 'refresh')
      if (client && client !== asking) refuse('invalid_grant', 400)
      // Keeps the id of the session, whereas a new login gets a fresh one.
      return issueTokens(world, person, { id, client })
    }
    refuse(`unsupported grant_type ${body.grant_type}`, 400)
  }),

  'POST auth/token/zlSsoDecrypt': open(({ world, body }) => {
    const name = readHandover(world, String(body))
    if (!name || !personBy(world, 'username', name)) refuse('SSO Token 无效')
    const key = randomUUID()
    accounts(world).verifiedNames.set(key, name)
    return key
  }),

  'DELETE auth/token/logout': ({ world, headers }) => endSession(world, bearer(headers.authorization)),

  'GET admin/user/info': ({ world, user }) => ({
    ...profileOf(user),
    userLevelsVO: { level: levelAt(totalOf(world, user)) },
    firstLogin: user.username === 'first' && !accounts(world).passwords.has(user.userId),
  }),

  'PUT admin/user/password': ({ world, user, body, headers }) => {
    if (readPassword(body.oldPassword) !== passwordOf(world, user)) refuse('旧密码错误')
    accounts(world).passwords.set(user.userId, readPassword(body.newPassword))
    // Passes the current token so that this session goes on while the others end.
    endOtherSessions(world, user, bearer(headers.authorization))
  },

  'PUT admin/register/password': open(({ world, body }) => {
    const person = (checkSmsCode(world, body.mobile, body.code) && personBy(world, 'phone', body.mobile)) || refuse('验证码错误')
    if (person.hasLeft) refuse(accountClosed)
    accounts(world).passwords.set(person.userId, readPassword(body.password))
    endOtherSessions(world, person)
    // checkSmsCode cleared only the count for the phone number. This clears the one for password
    // logins, so that a locked user can log in with the new password.
    forgetWrongTries(world, person.userId)
  }),

  'DELETE admin/user/own': ({ user }) => { user.hasLeft = true },
})

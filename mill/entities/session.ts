/*
 * Signs people in and keeps what that needs: changed passwords, wrong tries, names vouched for and
 * linked WeChat identities, all in the accounts entity. A password or mobile grant first finds the
 * person, then admit turns away those who have left or are locked, and tokens are issued. A name
 * must be vouched for through zlSsoDecrypt before an SSO grant can use it, and a text code must
 * have been sent before an SMS grant or a password reset. Signed-in calls find their user by
 * access token.
 */
import { MINUTE } from '../clock'
import { endpoints, open, refuse } from '../endpoints'
import { readPassword } from '../password'
import { defineEntity, type World } from '../world'
import { levelOf } from './growth'
import { avatarOf, departmentName, jobOf, people, personBy, type Person } from './people'
import { accountClosed, endSession, issueTokens, readHandover, readToken } from './session/tokens'
import { takeCode } from './smsCodes'

export const demoPassword = 'mill1234'

const wrongTries = 5
const lockTime = 30 * MINUTE

/**
 * Passwords and wrong tries go by user id, vouched names by user name. A person without an entry
 * in passwords still has the starting one.
 */
const accounts = defineEntity('accounts', () => ({
  passwords: new Map<string, string>(),
  wrong: new Map<string, { times: number, last: Date }>(),
  /** User names that another app has vouched for and that may sign in once. */
  vouched: new Set<string>(),
  /** User ids by WeChat identity. */
  inWechat: new Map<string, string>(),
}))

/**
 * A missing header becomes an empty string, and the word Bearer is cut off in upper or lower case.
 */
const bearer = (authorization = '') => authorization.replace(/^Bearer /i, '')

export function userOfToken(world: World, authorization: string | undefined): Person {
  if (!authorization) refuse('请先登录', 401)
  return readToken(world, bearer(authorization), 'access').person
}

export const passwordOf = (world: World, person: Person) => accounts(world).passwords.get(person.userId) ?? demoPassword

/** Wrong passwords are forgotten with the lock that they have led to. */
function wrongTriesOf(world: World, { userId }: Person) {
  // Time runs from the latest wrong try: four tries count as 4 after 29 minutes and as 0 after 30.
  const wrong = accounts(world).wrong.get(userId)
  return wrong && world.now().getTime() - wrong.last.getTime() < lockTime ? wrong.times : 0
}

/**
 * Unknown user names and wrong passwords get the same words.
 */
function checkPassword(world: World, person: Person | undefined, sent: unknown): Person {
  if (!person) refuse('用户名或密码错误')
  const { wrong } = accounts(world)
  const times = wrongTriesOf(world, person)
  // Comes before the comparison, so even the right password is refused during a lock. Nothing is
  // written here either, so trying again doesn't make the lock longer.
  if (times >= wrongTries) refuse('用户帐号已被锁定，请联系管理员')
  if (readPassword(sent) !== passwordOf(world, person)) {
    // The fifth wrong try finds times at 4, stores 5 and is already answered as a lock.
    wrong.set(person.userId, { times: times + 1, last: world.now() })
    refuse(times + 1 >= wrongTries ? '用户帐号已被锁定，请30分钟后再试' : '用户名或密码错误')
  }
  wrong.delete(person.userId)
  return person
}

interface MobileGrant { mobile: string, code: string, socialCode?: string }

/** "SMS@" and a phone number with the code sent to it, "SSO@" and a user name vouched for before, or "WX@" and an identity. */
function checkMobile(world: World, { mobile, code, socialCode }: MobileGrant): Person {
  const { vouched, inWechat } = accounts(world)
  const [way, name = ''] = String(mobile).split('@')
  // delete tells whether the name was there and removes it in the same step, which is what makes
  // it good for one sign-in.
  if (way === 'SSO') return (vouched.delete(name) && personBy(world, 'username', name)) || refuse('SSO Token 无效')
  if (way === 'WX') {
    // An identity not linked yet is refused with JSON that hands it back as socialCode, for a
    // later SMS grant to send along.
    return personBy(world, 'userId', inWechat.get(name) ?? '')
      ?? refuse(JSON.stringify({ socialType: 'WX', socialCode: name, socialNickname: '棉花朵朵', socialHeadImgUrl: '' }))
  }
  // The code is taken first, so it is used up even if no person has that phone number.
  const person = (takeCode(world, name, code) && personBy(world, 'phone', name)) || refuse('验证码错误')
  // From now on a WX grant with this identity finds the person without a code.
  if (socialCode) inWechat.set(socialCode, person.userId)
  return person
}

/** However somebody has shown who he is. */
function admit(world: World, person: Person) {
  if (person.hasLeft) refuse(accountClosed)
  return person.username === 'locked' ? refuse('用户帐号已被锁定，请联系管理员') : issueTokens(world, person)
}

export default endpoints({
  'POST auth/oauth2/token': open(({ world, body }) => {
    if (body.grant_type === 'password')
      return admit(world, checkPassword(world, personBy(world, 'username', body.username), body.password))
    if (body.grant_type === 'mobile')
      return admit(world, checkMobile(world, body))
    if (body.grant_type === 'refresh_token') {
      // Refreshing passes the session of the old token on to issueTokens; admit signs in without
      // one.
      const { person, session } = readToken(world, String(body.refresh_token), 'refresh')
      return issueTokens(world, person, session)
    }
    refuse(`unsupported grant_type ${body.grant_type}`, 400)
  }),

  'POST auth/token/zlSsoDecrypt': open(({ world, body }) => {
    const name = readHandover(world, String(body))
    // Only names that belong to a person get into vouched.
    if (!name || !personBy(world, 'username', name)) refuse('SSO Token 无效')
    accounts(world).vouched.add(name)
    return name
  }),

  'DELETE auth/token/logout': ({ world, headers }) => endSession(world, bearer(headers.authorization)),

  'GET admin/user/info': ({ world, user }) => ({
    ...profileOf(user),
    userLevelsVO: { level: levelOf(world, user) },
    firstLogin: user.username === 'first' && !accounts(world).passwords.has(user.userId),
  }),

  'PUT admin/user/password': ({ world, user, body }) => {
    if (readPassword(body.oldPassword) !== passwordOf(world, user)) refuse('旧密码错误')
    // Any entry here, even one equal to the starting password, also ends firstLogin in the user
    // info.
    accounts(world).passwords.set(user.userId, readPassword(body.newPassword))
  },

  'PUT admin/register/password': open(({ world, body }) => {
    const person = (takeCode(world, body.mobile, body.code) && personBy(world, 'phone', body.mobile)) || refuse('验证码错误')
    if (person.hasLeft) refuse(accountClosed)
    accounts(world).passwords.set(person.userId, readPassword(body.password))
    // Clears the tries along with the old password, so a locked user can sign in at once with the
    // new one.
    accounts(world).wrong.delete(person.userId)
  }),

  'DELETE admin/user/own': ({ user }) => { user.hasLeft = true },
})

/** The user as his own phone knows him. */
export function profileOf(user: Person) {
  // The factory's fields are spread in near the end and win over earlier ones of the same name.
  const { post, factory } = user
  return {
    userId: user.userId,
    username: user.username,
    name: user.name,
    nickName: user.name,
    tenantId: '1',
    phone: user.phone,
    avatar: avatarOf(user),
    oaAvatar: avatarOf(user),
    sex: user.woman ? '2' : '1',
    folk: user.folk,
    syncJobNumber: user.workCode,
    jobType: jobOf(user),
    roleCode: post.roleCode,
    roleList: [{ roleCode: post.roleCode, roleName: post.roleName ?? post.name, systemId: post.roleCode === 'HQGLY_USER' ? 2 : 1 }],
    permissions: user.permissions ?? [],
    postList: [{ postName: post.name }],
    deptList: [{ code: factory.factoryCode, name: departmentName(user) }],
    processName: post.process,
    entryTime: user.hired,
    groupName: user.group && `${user.group}班`,
    ...factory,
    oaIsBirthday: 0,
  }
}

/** Who can be shown to a newcomer: everybody with a user name of his own. */
export const demoAccounts = (world: World) => people(world).filter(person => person.username !== person.workCode)

import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { avatarOf, departmentName, isDemoAccount, people, type Person } from '../people/people'
import { readToken } from './tokens'

export const demoPassword = 'mill1234'

export const accounts = defineEntity(() => ({
  passwords: new Map<string, string>(),
  /** Login names that another app has verified, by secret keys. Each key allows one login without a password. */
  verifiedNames: new Map<string, string>(),
  /** Ids of users, keyed by their WeChat identity. */
  userIdsByWechat: new Map<string, string>(),
}))

export const bearer = (authorization = '') => authorization.replace(/^Bearer /i, '')

export function userOfToken(world: World, authorization: string | undefined): Person {
  if (!authorization) refuse('请先登录', 401)
  return readToken(world, bearer(authorization), 'access').person
}

export const passwordOf = (world: World, person: Person) => accounts(world).passwords.get(person.userId) ?? demoPassword

/** Whether the profile of a person names the shift group. Profiles of winding operators name the park instead. */
export const isNamedByShiftGroup = ({ post }: Person) => post.roleCode !== 'ZLDCG_USER'

/** The profile that the app gets after a login. */
export function profileOf(user: Person) {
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
    sex: user.isWoman ? '2' : '1',
    folk: user.folk,
    syncJobNumber: user.workCode,
    jobType: user.post.job, // Missing if it is the short form of the role.
    roleCode: post.roleCode,
    roleList: [{ roleCode: post.roleCode, roleName: post.roleName ?? post.name, systemId: post.roleCode === 'HQGLY_USER' ? 2 : 1 }],
    permissions: user.permissions ?? [],
    postList: [{ postName: post.name }],
    deptList: [{ code: factory.factoryCode, name: departmentName(user) }],
    processName: post.process,
    entryTime: user.hired,
    groupName: isNamedByShiftGroup(user) ? user.group && `${user.group}班` : factory.parkName,
    ...factory,
    oaIsBirthday: 0,
  }
}

export const demoAccounts = (world: World) => people(world).filter(isDemoAccount)

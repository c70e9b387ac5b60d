import { now } from '@/platform/clock'
import { t } from '@/texts/t' // `t` is imported from its own file, since browser tests run this code in Node, which can't load all texts.
import { failure } from '../errors'
import { anyRecord, flag, listOf, number, record, text, textOrEmpty } from '../requests/readers'
import { isKnownRole, type OtherRole, type RoleCode } from './roles'

/** The signed-in user. Unknown texts are empty. */
export interface SessionInfo {
  userId: string
  username: string
  tenantId: string
  name: string
  avatar: string
  phone: string
  sex: string
  folk: string
  /** The worker's number in the mill. */
  syncJobNumber: string
  /** The short form of the user's role, such as "XSWXG". It is part of most paths below `mesmultidata/`. */
  jobType: string
  roleList: SessionRole[]
  permissions: string[]
  postList: { postName: string }[]
  deptList: { code: string, name: string }[]
  /** Code of the work process, such as "WP_Spinning". */
  processName: string
  parkCode: string
  parkName: string
  factoryCode: string
  factoryName: string
  /** The user's first day at the mill: "2024-03-05". */
  entryTime: string
  /** The user's shift group, such as "甲班". Some back ends send the park or nothing instead. */
  groupName: string
  /** The user's growth level, from 1 to 6. */
  level?: number
  /** The day on which the back end reported the user's birthday, "Wed Jun 18 2025". Empty on other days. */
  birthday: string
  /** Whether the user still has the initial password. Undefined if the back end doesn't tell. */
  firstLogin?: boolean
}

interface SessionRole {
  roleCode: RoleCode | OtherRole
  roleName: string
  /** The system that the role belongs to. Roles of system 2 are logistics administrators. */
  systemId: number | string
}

const readUser = record({
  userId: text,
  username: text,
  tenantId: text,
  name: text,
  nickName: text,
  avatar: text,
  oaAvatar: text,
  phone: text,
  sex: text,
  folk: text,
  syncJobNumber: text,
  jobType: text,
  roleList: listOf(record({ roleCode: textOrEmpty, roleName: textOrEmpty, systemId: textOrEmpty })),
  permissions: listOf(text),
  postList: listOf(record({ postName: textOrEmpty })),
  deptList: listOf(record({ code: textOrEmpty, name: textOrEmpty })),
  processName: text,
  parkCode: text,
  parkName: text,
  factoryCode: text,
  factoryName: text,
  entryTime: text,
  groupName: text,
  userLevelsVO: record({ level: number }),
  /** 1 on the user's birthday. */
  oaIsBirthday: number,
  firstLogin: flag,
})

/** Whether the profile is sufficient to choose a home page and request its figures. */
export const isComplete = ({ tenantId, roleList, jobType, factoryCode }: SessionInfo) => tenantId !== '' && roleList.length > 0
  && (roleList.some(({ systemId }) => Number(systemId) === 2) || (jobType !== '' && factoryCode !== ''))

/** Reads the profile of a user. Throws if the reply has no user id, since such a reply must not replace the known profile. */
export function readSessionInfo(sent: unknown): SessionInfo {
  const user = { ...readUser(sent), ...readUser(userIn(sent)) }
  if (!user.userId) throw failure(t('request_module.badReply'))
  const roleList = (user.roleList ?? []) as SessionRole[]
  const roleCodes = roleList.map(({ roleCode }) => roleCode)
  return {
    userId: user.userId,
    username: user.username ?? '',
    tenantId: user.tenantId ?? '',
    name: user.name || user.nickName || user.username || '',
    avatar: user.oaAvatar || user.avatar || '',
    phone: user.phone ?? '',
    sex: user.sex ?? '',
    folk: user.folk ?? '',
    syncJobNumber: user.syncJobNumber ?? '',
    jobType: user.jobType || (roleCodes.find(isKnownRole) ?? roleCodes[0] ?? '').replace('_USER', ''),
    roleList,
    permissions: user.permissions ?? [],
    postList: user.postList ?? [],
    deptList: user.deptList ?? [],
    processName: user.processName ?? '',
    parkCode: user.parkCode ?? '',
    parkName: user.parkName ?? '',
    factoryCode: user.factoryCode ?? '',
    factoryName: user.factoryName ?? '',
    entryTime: user.entryTime?.slice(0, 10) ?? '',
    groupName: user.groupName ?? '',
    level: user.userLevelsVO?.level,
    birthday: user.oaIsBirthday === 1 ? now().toDateString() : '',
    firstLogin: user.firstLogin,
  }
}

/** Some back ends send the user's record in a field of the reply, and the roles and permissions beside it. */
const userIn = (sent: unknown) =>
  [sent, ...Object.values(anyRecord(sent) ?? {})].find(candidate => anyRecord(candidate)?.userId)

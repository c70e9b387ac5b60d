import { now } from '@/platform/clock'
import { t } from '@/texts/t' // `t` is imported from its own file, since browser tests run this code in Node, which can't load all texts.
import { failure } from '../errors'
import { anyRecord, dateOnly, flag, listOrEmpty, number, orElse, record, textOrEmpty, type Reader } from '../requests/readers'
import { isKnownRole, type OtherRole, type RoleCode } from './roles'

const readUser = record({
  userId: textOrEmpty,
  username: textOrEmpty,
  tenantId: textOrEmpty,
  name: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  oaAvatar: textOrEmpty,
  phone: textOrEmpty,
  sex: textOrEmpty,
  folk: textOrEmpty,
  /** The worker's number in the mill. */
  syncJobNumber: textOrEmpty,
  /** The short form of the user's role, such as "XSWXG". It is part of most paths below `mesmultidata/`. */
  jobType: textOrEmpty,
  roleList: listOrEmpty(record({
    roleCode: textOrEmpty as Reader<RoleCode | OtherRole>,
    roleName: textOrEmpty,
    /** The system that the role belongs to. Roles of system 2 are logistics administrators. */
    systemId: orElse(number, 0),
  })),
  permissions: listOrEmpty(textOrEmpty),
  postList: listOrEmpty(record({ postName: textOrEmpty })),
  deptList: listOrEmpty(record({ code: textOrEmpty, name: textOrEmpty })),
  /** Code of the work process, such as "WP_Spinning". */
  processName: textOrEmpty,
  parkCode: textOrEmpty,
  parkName: textOrEmpty,
  factoryCode: textOrEmpty,
  factoryName: textOrEmpty,
  /** The user's first day at the mill: "2024-03-05". */
  entryTime: orElse(dateOnly, ''),
  /** The user's shift group, such as "甲班". Some back ends send the park or nothing instead. */
  groupName: textOrEmpty,
  userLevelsVO: record({ level: number }),
  /** 1 on the user's birthday. */
  oaIsBirthday: number,
  /** Whether the user still has the initial password. Undefined if the back end doesn't tell. */
  firstLogin: flag,
})

/** The signed-in user. Unknown texts are empty. */
export type SessionInfo = ReturnType<typeof readSessionInfo>

/** Whether the profile is sufficient to choose a home page and request its figures. */
export const isComplete = ({ tenantId, roleList, jobType, factoryCode }: SessionInfo) => tenantId !== '' && roleList.length > 0
  && (roleList.some(({ systemId }) => Number(systemId) === 2) || (jobType !== '' && factoryCode !== ''))

/** Reads the profile of a user. Throws if the reply has no user id, since such a reply must not replace the known profile. */
export function readSessionInfo(sent: unknown) {
  const reply = anyRecord(sent) ?? {}
  // Some back ends send the user's record in a field of the reply, and the roles and permissions beside it.
  const own = [reply, ...Object.values(reply)].map(anyRecord).find(candidate => candidate?.userId)
  const fields = Object.keys(readUser.fields).map(name => [name, own?.[name] ?? reply[name]])
  const { nickName, oaAvatar, userLevelsVO, oaIsBirthday, ...user } = readUser(Object.fromEntries(fields))!
  if (!user.userId) throw failure(t('request_module.badReply'))
  const roleCodes = user.roleList.map(({ roleCode }) => roleCode)
  return {
    ...user,
    name: user.name || nickName || user.username,
    avatar: oaAvatar || user.avatar,
    jobType: user.jobType || (roleCodes.find(isKnownRole) ?? roleCodes[0] ?? '').replace('_USER', ''),
    /** The user's growth level, from 1 to 6. */
    level: userLevelsVO?.level,
    /** The day on which the back end reported the user's birthday, "Wed Jun 18 2025". Empty on other days. */
    birthday: oaIsBirthday === 1 ? now().toDateString() : '',
  }
}

import { anyRecord, apiGet, apiPut, byName, flag, isAppDebugEnabled, listOrEmpty, number, orElse, record, smsLog, text, type Read } from '@/core'
import { now } from '@/platform'
import { t } from '@/texts'
import type { GrowthKind } from './model'

/** Checks whether a phone number has an account. Some back ends send only `data`, without `ok` and `code`. */
export async function isRegistered(phone: string) {
  const reply = await apiGet({ url: 'admin/register/phoneExist', params: { phone }, parse: 0 }, anyRecord)
  // A reply without both fields comes from elsewhere, such as the login page of a public Wi-Fi.
  if (reply?.data === undefined && reply?.ok !== true) throw new Error(text(reply?.msg) || t('request_module.badReply'))
  return flag(reply.data) ?? !!reply.data
}

/** Sends an SMS code to a phone number. Debug mode logs each request, to trace codes that don't arrive. */
export async function sendCode(mobile: string) {
  const url = 'admin/sysMessage/send/smsCode'
  const params = { mobile, type: 'SMS' }
  const ts = now().getTime()
  const note = (outcome: { status: 'success' | 'error', response?: unknown, error?: string }) => {
    if (isAppDebugEnabled) smsLog.add({ ts, url, phone: mobile, params, durationMs: now().getTime() - ts, ...outcome })
  }
  try {
    const reply = await apiGet({ url, params, parse: 0 }, record({ code: number, ok: flag, msg: text, data: (sent): unknown => sent }))
    if (reply?.code !== 0 || !reply.ok) throw new Error(reply?.msg || t('verification_code_send_failed'))
    note({ status: 'success', response: reply.data })
  } catch (error) {
    note({ status: 'error', error: (error as Error).message })
    throw error
  }
}

const zero = orElse(number, 0)
const readCount = orElse(record({ times: zero, points: zero }), { times: 0, points: 0 })
const readCounts = record({ today: readCount, month: readCount, total: readCount })

/** The user's growth level, with the points earned by working and by using the app. */
const readGrowth = record({
  /** The user's level, from 1 to 6. */
  level: orElse(number, 1),
  growth: zero,
  /** The user's rank by points among the staff of all mills. */
  rank: number,
  /** The points at which each level begins. */
  levels: listOrEmpty(number),
  /**
   * The number of times that each activity has earned points, and the sum of these points. The back end may leave out
   * activities without points.
   */
  kinds: (sent): Record<GrowthKind, Read<typeof readCounts>> => {
    const counts = byName(readCounts)(sent)
    const countsOf = (kind: GrowthKind) => counts?.[kind] ?? readCounts({})!
    return { workDays: countsOf('workDays'), logins: countsOf('logins'), posts: countsOf('posts'), remarks: countsOf('remarks') }
  },
})

export const getGrowth = () => apiGet('admin/userLevels/mine', readGrowth)

/** Moves the session of a user who works for several mills to the mill with this code. */
export const chooseMill = (factoryCode: string) => apiPut({ url: 'admin/user/factory', data: { factoryCode } })

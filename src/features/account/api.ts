import { apiGet, apiPut, isAppDebugEnabled, smsLog } from '@/core'
import { now } from '@/platform'
import type { GrowthKind } from './model'

export const isRegistered = async (phone: string) =>
  Boolean(await apiGet({ url: 'admin/register/phoneExist', params: { phone } }))

/** Sends a code to a phone. Debug mode notes it: codes that don't arrive are hard to trace. */
export async function sendCode(mobile: string) {
  const url = 'admin/sysMessage/send/smsCode'
  const params = { mobile, type: 'SMS' }
  const ts = now().getTime()
  const note = (outcome: { status: 'success' | 'error', response?: unknown, error?: string }) => {
    if (isAppDebugEnabled) smsLog.add({ ts, url, phone: mobile, params, durationMs: now().getTime() - ts, ...outcome })
  }
  try {
    note({ status: 'success', response: await apiGet({ url, params }) })
  } catch (error) {
    note({ status: 'error', error: (error as Error).message })
    throw error
  }
}

interface Count { times: number, points: number }

/** How far somebody has come: by the days that he has worked here, and by what he does in the app. */
interface Growth {
  /** 1 to 6 */
  level: number
  growth: number
  /** His place in the group. */
  rank: number
  /** The points at which the levels begin. */
  levels: number[]
  kinds: Record<GrowthKind, { today: Count, month: Count, total: Count }>
}

export const getGrowth = () => apiGet<Growth>('admin/userLevels/mine')

/** For who works for several mills: his session names this one from then on. */
export const chooseMill = (factoryCode: string) => apiPut({ url: 'admin/user/factory', data: { factoryCode } })

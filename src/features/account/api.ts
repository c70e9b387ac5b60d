import { apiGet, apiPut, isAppDebugEnabled, smsLog } from '@/core'
import { now } from '@/platform'
import type { GrowthKind } from './model'

export const isRegistered = async (phone: string) =>
  Boolean(await apiGet({ url: 'admin/register/phoneExist', params: { phone } }))

/** Sends an SMS code to a phone. Debug mode logs it, since codes that don't arrive are hard to trace. */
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

/** The user's growth in the company: points from working days and from using the app. */
interface Growth {
  /** 1 to 6. */
  level: number
  growth: number
  /** The user's rank in the group. */
  rank: number
  /** The points at which each level begins. */
  levels: number[]
  kinds: Record<GrowthKind, { today: Count, month: Count, total: Count }>
}

export const getGrowth = () => apiGet<Growth>('admin/userLevels/mine')

/** Switches the session of a user who works for several mills to one of them. */
export const chooseMill = (factoryCode: string) => apiPut({ url: 'admin/user/factory', data: { factoryCode } })

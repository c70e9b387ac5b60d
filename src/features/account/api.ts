import { apiGet, isAppDebugEnabled, smsLog } from '@/core'
import { now } from '@/platform'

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

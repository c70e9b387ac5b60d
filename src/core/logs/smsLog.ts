import { keptLog } from './keptLog'

/** A requested SMS code, logged in debug mode. */
export interface SmsSendLogRecord {
  ts: number
  url: string
  phone: string
  params: unknown
  durationMs: number
  status: 'success' | 'error'
  response?: unknown
  error?: string
}

export const smsLog = keptLog<SmsSendLogRecord>('verification_sms_send_log')

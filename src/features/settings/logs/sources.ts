/*
 * Brings logs with different kinds of records into the common form of LogEntry, so that they can
 * be read and shown alike. Each source fetches its records anew whenever it is read and maps them
 * one by one.
 */
import { apiLog, smsLog, type ApiMeta, type SmsSendLogRecord } from '@/core'
import type { Tone } from '@/kit'
import { wgtLog, type WgtLogEntry } from '@/updates'
import type { LogEntry } from './entry'
import { userSummary } from './userSummary'

export interface LogSource {
  title: string
  /**
   * Some sources answer at once and others with a promise, so callers have to await the result.
   */
  read: () => LogEntry[] | Promise<LogEntry[]>
  clear?: () => unknown
  /** Shows the entries of one day at a time. */
  byDay?: boolean
  unfolded?: boolean
}

const levels: Record<WgtLogEntry['level'], Tone> = { info: 'quiet', warn: 'waiting', error: 'alarm' }

/**
 * A record without a level gets the mark -- and no tone.
 */
const updateEntry = ({ ts, msg, level }: WgtLogEntry): LogEntry => ({
  ts,
  marks: [String(level ?? '--').toUpperCase()],
  title: String(msg ?? ''),
  tone: levels[level],
})

/**
 * A missing duration stays undefined, so that shownDetails leaves it out instead of showing
 * "undefinedms".
 */
const smsEntry = ({ ts, phone, status, url, params, durationMs, response, error }: SmsSendLogRecord): LogEntry => ({
  ts,
  marks: [status === 'success' ? '发送成功' : '发送失败'],
  title: String(phone ?? ''),
  tone: status === 'success' ? 'done' : 'alarm',
  details: { 手机号: phone, 接口: url, 传参: params, 耗时: durationMs && `${durationMs}ms`, 接口返回: response, 异常: error },
})

/**
 * Status 500 gives an alarm and 404 waiting. Without a status, as when no reply came, the mark is
 * ERR and the tone quiet.
 */
const apiEntry = ({
  ts, method, url, statusCode, msg, durationMs, type, headers, responseHeaders, requestBody, response, error,
}: ApiMeta): LogEntry => ({
  ts,
  marks: [method, statusCode || 'ERR'],
  title: url,
  tone: statusCode >= 500 ? 'alarm' : statusCode ? 'waiting' : 'quiet',
  details: {
    错误: msg, 类型: type, 耗时: `${durationMs}ms`, 请求头: headers, 响应头: responseHeaders, 请求体: requestBody, 响应: response, 异常: error,
  },
})

/**
 * The clear functions are handed over without their logs, so they must work without `this`.
 * Reversing the API entries leaves the log's own list alone, since map has made a new one.
 */
export const logs = {
  update: { title: 'WGT 更新日志', read: () => wgtLog.getAll().map(updateEntry), clear: wgtLog.clear },
  sms: { title: '验证码短信发送日志', read: () => smsLog.getAll().map(smsEntry), clear: smsLog.clear },
  api: { title: '接口错误日志', read: async () => (await apiLog.getAll()).map(apiEntry).reverse(), clear: apiLog.clear, byDay: true },
  user: { title: '当前用户信息（调试）', read: userSummary, unfolded: true },
} satisfies Record<string, LogSource>

/*
 * Writes messages about updates to the console and, with their time and level, to a kept log.
 * Errors reach the console as warnings but keep their level in the log.
 */
import { keptLog } from '@/core'
import { now } from '@/platform'

export interface WgtLogEntry {
  ts: number
  msg: string
  level: 'info' | 'warn' | 'error'
}

const log = keptLog<WgtLogEntry>('wgt_update_log')

const writer = (level: WgtLogEntry['level']) => (msg: string) => {
  console[level === 'error' ? 'warn' : level](`[WGT] ${msg}`)
  log.add({ ts: now().getTime(), msg, level })
}

/** The log of updates on this phone. */
export const wgtLog = { info: writer('info'), warn: writer('warn'), error: writer('error'), getAll: log.getAll, clear: log.clear }

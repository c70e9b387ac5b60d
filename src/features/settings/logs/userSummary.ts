/*
 * Builds two log entries from the session and shift stores, as they are at the moment of the call.
 * Jobs and roles that are missing or empty appear as --, also when nobody is signed in.
 */
import { useSystemStore, type SessionInfo } from '@/core'
import { useShiftStore } from '@/kit'
import type { LogEntry } from './entry'

/** The signed-in user and the user's shifts, as sent by the back end. */
export function userSummary(): LogEntry[] {
  const { sessionInfo } = useSystemStore()
  const { shiftScheduleList, futureShiftScheduleList } = useShiftStore()
  return [
    { marks: [], title: '用户资料', details: { jobType: jobOf(sessionInfo), roleCode: rolesOf(sessionInfo), userInfo: sessionInfo ?? '--' } },
    { marks: [], title: '接口返回排班', details: { 排班: { shiftScheduleList, futureShiftScheduleList } } },
  ]
}

export const jobOf = (info: SessionInfo | null) => info?.jobType || '--'

/**
 * A role A named Weaver and a role B without a name give "A（Weaver）, B". An empty list joins to an
 * empty text, which becomes --.
 */
export const rolesOf = (info: SessionInfo | null) =>
  info?.roleList.map(({ roleCode, roleName }) => roleName ? `${roleCode}（${roleName}）` : roleCode).join(', ') || '--'

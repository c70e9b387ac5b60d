import { apiGet, type SessionInfo } from '@/core'
import { findEqualRequests, findRequests } from '@/shared/approval'
import type { Entry } from '@/kit'
import type { LeaveRange } from './model'

export const getLeaveTypes = async () => {
  const types = await apiGet<unknown>('task/flowBusiness/getLeaveType')
  return Array.isArray(types) ? types as Entry[] : []
}

/** The number of shifts that a leave covers. Undefined if the back end can't tell. */
export async function getLeaveDays(range: LeaveRange, user: SessionInfo | null) {
  const params = { factoryCode: user?.factoryCode ?? '', workCode: user?.syncJobNumber ?? '', ...range }
  const days = await apiGet<number | string | null>({ url: 'task/flowBusiness/getTimeRangeDutySchedule', params })
  return days == null || days === '' || !Number.isFinite(Number(days)) ? undefined : Number(days)
}

const list = 'queryMineStartWithLeave'
export const findLeaves = findRequests(list)
export const findEqualLeaves = findEqualRequests(list)

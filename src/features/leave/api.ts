import { apiGet, listOrEmpty, number, record, textOrEmpty, type SessionInfo } from '@/core'
import { findEqualRequests, findRequests } from '@/shared/approval'
import type { Entry } from '@/kit'
import { readLeave, type LeaveRange } from './model'

export const getLeaveTypes = (): Promise<Entry[]> =>
  apiGet('task/flowBusiness/getLeaveType', listOrEmpty(record({ value: textOrEmpty, label: textOrEmpty })))

/** Returns the number of shifts that a leave covers, or undefined if the back end doesn't know. */
export const getLeaveDays = (range: LeaveRange, user: SessionInfo | null) => apiGet({
  url: 'task/flowBusiness/getTimeRangeDutySchedule',
  params: { factoryCode: user?.factoryCode ?? '', workCode: user?.syncJobNumber ?? '', ...range },
}, number)

const list = 'queryMineStartWithLeave'
export const findLeaves = findRequests(list, readLeave)
export const findEqualLeaves = findEqualRequests(list)

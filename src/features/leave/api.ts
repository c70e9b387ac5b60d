import { apiGet, idAsSent, listOrEmpty, number, record, textOrEmpty, type Id, type SessionInfo } from '@/core'
import { findEqualRequests, findRequests } from '@/shared/approval'
import type { Entry } from '@/kit'
import { readLeave, subjectOf, type LeaveRange } from './model'

/** A kind of leave. Requests send its `code` as the back end wrote it, as a number or a text. */
interface LeaveType extends Entry { code: Id }

export async function getLeaveTypes(): Promise<LeaveType[]> {
  const types = await apiGet('task/flowBusiness/getLeaveType', listOrEmpty(record({ value: idAsSent, label: textOrEmpty })))
  return types.map(({ value = '', label }) => toLeaveType(value, label))
}

export const toLeaveType = (code: Id, label: string): LeaveType => ({ value: String(code), label, code })

/** Returns the number of shifts that a leave covers, or undefined if the back end doesn't know. */
export const getLeaveDays = (range: LeaveRange, user: SessionInfo | null) => apiGet({
  url: 'task/flowBusiness/getTimeRangeDutySchedule',
  params: { factoryCode: user?.factoryCode ?? '', workCode: user?.syncJobNumber ?? '', ...range },
}, number)

const list = 'queryMineStartWithLeave'
export const findLeaves = findRequests(list, readLeave)
export const findEqualLeaves = findEqualRequests(list, readLeave, subjectOf)

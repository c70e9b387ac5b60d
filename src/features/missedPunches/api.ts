import { apiGet, path } from '@/core'
import { findEqualRequests, findRequests } from '@/shared/approval'
import type { MissedPunch } from './model'

/** The user's wrong punches that can still be corrected. */
export const getMissedPunches = async () => await apiGet<MissedPunch[] | null>('mesmultidata/attendance/recent/abnormal') ?? []

export const getStaffName = async (workCode: string) =>
  (await apiGet<{ name?: string } | null>(path`admin/user/job/info/${workCode}`))?.name ?? null

const list = 'queryMineStartWithCardReplacement'
export const findCorrections = findRequests(list)
export const findEqualCorrections = findEqualRequests(list)

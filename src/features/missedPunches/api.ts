/*
 * Fetches punches and staff names, and builds two searches for corrections on the same list and
 * reader, so both see requests alike.
 */
import { apiGet, listOrEmpty, path, record, text } from '@/core'
import { findEqualRequests, findRequests } from '@/shared/approval'
import { readCorrection, readPunch, subjectOf } from './model'

/** Returns the user's missing, late and early punches that can still be corrected. */
export const getMissedPunches = () => apiGet('mesmultidata/attendance/recent/abnormal', listOrEmpty(readPunch))

/**
 * Null stands for a missing record as well as for a missing name.
 */
export const getStaffName = async (workCode: string) =>
  (await apiGet(path`admin/user/job/info/${workCode}`, record({ name: text })))?.name ?? null

const list = 'queryMineStartWithCardReplacement'
export const findCorrections = findRequests(list, readCorrection)
export const findEqualCorrections = findEqualRequests(list, readCorrection, subjectOf)

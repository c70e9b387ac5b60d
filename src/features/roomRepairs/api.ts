/*
 * Sends, lists, counts and completes damage reports through the back end, and turns its replies
 * into typed values with the readers of the model. Residents use the paths with
 * `hostelRepairInfoApp`, the staff's lists, counts and handling use those with `hostelRepairInfo`.
 * `isReported` and `isHandled` find out afterwards whether something sent has arrived, by
 * comparing it with what the back end now holds.
 */
import { apiGet, apiPost, apiPut, listOf, number, pageOf, path, record, text, type Id } from '@/core'
import { agreesWith, daysOfMonth, isAmongFiles, type PageNumber } from '@/kit'
import { readReport, repairTypes, type Kind } from './model'

export interface NewReport {
  repairType: number
  syncJobNumber?: string
  repairAttachIds: string
  isPerson: number
  repairDesc: string
  roomCode?: string
  roomName?: string
  roomRepairType?: number
  buildingType?: number
  locationName?: string
}

export const sendReport = (data: NewReport) => apiPost({ url: 'hostel/hostelRepairInfoApp', data })

interface OwnAsked { jobNumber: string, repairType: string, handleStatus?: string }

export const findOwnReports = (page: PageNumber, asked: OwnAsked) =>
  apiGet({ url: 'hostel/hostelRepairInfoApp/apartmentPage', params: { ...page, ...asked } }, pageOf(readReport))

export const getReport = (id: Id) => apiGet(path`hostel/hostelRepairInfoApp/details/${id}`, readReport)

/** Checks whether a report was stored, by the ids of its photos. If a list lacks them, each report is loaded. */
export async function isReported({ syncJobNumber = '', repairAttachIds }: NewReport) {
  // Looks only at the first ten reports of this employee, with an empty type so that neither kind
  // is singled out.
  const { records } = await findOwnReports({ current: 1, size: 10 }, { jobNumber: syncJobNumber, repairType: '' })
  const getFiles = async (id: Id) => (await getReport(id))?.repairAttachIds
  // The fallback also applies to an empty text. The list then holds a promise in place of the ids,
  // and these details are requested at the same time, not one after the other.
  return isAmongFiles(repairAttachIds, records.map(report => report.repairAttachIds || getFiles(report.id)))
}

/** Selects the damage reports of a month (`yearMonth`), or those that are still pending at the end of a day (`until`). */
interface Asked { kind: Kind, yearMonth?: string, until?: string }

export function findReports(page: PageNumber, { kind, yearMonth, until }: Asked) {
  // One of `yearMonth` and `until` has to be given, since the end of the period is built from it.
  // If both are, the month wins.
  const [first, last] = yearMonth ? daysOfMonth(yearMonth) : [undefined, until]
  // With `until` 2025-06-18 the query has status 0, no start and the end 2025-06-18 23:59:59, so
  // older pending reports are included. With a month it has both ends and no status, so repaired
  // ones are listed too.
  const params = {
    ...page,
    repairType: kind === 'room' ? repairTypes.room : undefined,
    handleStatus: yearMonth ? undefined : 0,
    reportStartTime: first && `${first} 00:00:00`,
    reportEndTime: `${last} 23:59:59`,
  }
  return apiGet({ url: `hostel/hostelRepairInfo/${kind === 'room' ? 'apartmentPage' : 'publicPage'}`, params }, pageOf(readReport))
}

const readKindCount = record({ code: number, desc: text, count: number })

/**
 * `kind` is taken out of the query and sent as its number; the other filters go along unchanged.
 */
export const countReports = ({ kind, ...of }: { kind: Kind, yearMonth: string, factoryCode?: string, parkCode?: string }) =>
  apiGet({ url: 'hostel/hostelRepairInfo/statistics', params: { repairType: repairTypes[kind], ...of } }, listOf(readKindCount))

export const findMender = (workCode: string) =>
  apiGet({ url: 'hostel/hostelCheckIn/getEmployeeInfo', params: { workCode } }, record({ workName: text, contactPhone: text }))

export interface Handling {
  repairId: Id
  /** 0: an employee of the group, 1: any other person */
  userType: 0 | 1
  workCode: string
  workName: string
  workPhone: string
  handleCost: string
  handleDesc: string
  handleAttachIds: string
}

export const handleReport = (data: Handling) => apiPut({ url: 'hostel/hostelRepairInfo/handle', data })

/**
 * The description is compared without outer spaces, and the name of the mender has to agree as
 * well. A report that can't be read counts as not handled.
 */
export async function isHandled({ repairId, handleDesc, workName }: Handling) {
  const report = await getReport(repairId)
  return report?.handleDesc === handleDesc.trim() && agreesWith({ mender: workName })(report)
}

import { apiGet, apiPost, apiPut, path } from '@/core'
import { daysOfMonth, type Page, type PageNumber } from '@/kit'
import type { Kind, Report } from './model'

type Sent = Omit<Report, 'mender'> & { handleWorkName?: string | null, handlerWorkName?: string | null }

/** Lists and details name him in different ways. */
const reportOf = ({ handleWorkName, handlerWorkName, ...report }: Sent): Report => ({
  ...report,
  mender: handlerWorkName ?? handleWorkName,
})
const pageOf = async (asked: Promise<Page<Sent> | null>): Promise<Page<Report>> => {
  const page = await asked
  return { total: page?.total ?? 0, records: page?.records?.map(reportOf) ?? [] }
}

// Who reports

export interface NewReport {
  repairType: Kind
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
  pageOf(apiGet({ url: 'hostel/hostelRepairInfoApp/apartmentPage', params: { ...page, ...asked } }))

export async function isReported({ syncJobNumber = '', repairAttachIds }: NewReport) {
  const { records } = await findOwnReports({ current: 1, size: 20 }, { jobNumber: syncJobNumber, repairType: '' })
  return records.some(report => report.repairAttachIds === repairAttachIds)
}

export async function getReport(id: string): Promise<Report | null> {
  const report = await apiGet<Sent | null>(path`hostel/hostelRepairInfoApp/details/${id}`)
  return report && reportOf(report)
}

// Who sees to it

/** A whole month, or what still waits at the end of a day. */
interface Asked { kind: Kind, yearMonth?: string, until?: string }

export function findReports(page: PageNumber, { kind, yearMonth, until }: Asked) {
  const [first, last] = yearMonth ? daysOfMonth(yearMonth) : [undefined, until]
  const params = {
    ...page,
    repairType: kind === 1 ? 1 : undefined,
    handleStatus: yearMonth ? undefined : 0,
    reportStartTime: first && `${first} 00:00:00`,
    reportEndTime: `${last} 23:59:59`,
  }
  return pageOf(apiGet({ url: `hostel/hostelRepairInfo/${kind === 1 ? 'apartmentPage' : 'publicPage'}`, params }))
}

interface KindCount { code: number, desc?: string, count?: number | null }

export const countReports = (params: { repairType: Kind, yearMonth: string, factoryCode?: string, parkCode?: string }) =>
  apiGet<KindCount[] | null>({ url: 'hostel/hostelRepairInfo/statistics', params })

export const findMender = (workCode: string) =>
  apiGet<{ workName?: string | null, contactPhone?: string | null } | null>({
    url: 'hostel/hostelCheckIn/getEmployeeInfo',
    params: { workCode },
  })

export interface Handling {
  repairId: string
  /** 0 one of the group's own people, 1 somebody else */
  userType: 0 | 1
  workCode: string
  workName: string
  workPhone: string
  handleCost: string
  handleDesc: string
  handleAttachIds: string
}

export const handleReport = (data: Handling) => apiPut({ url: 'hostel/hostelRepairInfo/handle', data })

export async function isHandled({ repairId, handleDesc, workName }: Handling) {
  const report = await getReport(repairId)
  return report?.handleDesc === handleDesc && report.mender === workName
}

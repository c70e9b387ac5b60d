import { anyRecord, apiGet, apiPost, firstText, listOf, pageOf, path, record, text, time, type SessionInfo } from '@/core'
import { isFollowed, keysOf, type Page, type PageNumber } from '@/kit'
import { isReplaced, readFields, readForm, readList, type RequestRow } from '@/shared/approval'
import { isOwn, toErrorReport, toMachines, type ErrorReport, type Fields, type ReportedShift, type TendedMachine } from './model'

/** Returns the machines that were assigned to the user in a shift. */
export async function getAssignedMachines({ workStartTime, jobType }: { workStartTime: string, jobType?: string }) {
  const url = jobType ? path`mesmultidata/worktable/${jobType}/shift/machines` : 'mesmultidata/worktable/shift/machines'
  return toMachines(await apiGet({ url, params: { workStartTime } }, readList))
}

/** Returns all machines that the user may have tended. */
export async function getPossibleMachines() {
  return toMachines(await apiGet('mesmultidata/AppMachines/getMachineListByUserFactoryAndPost', listOf(anyRecord)) ?? [])
}

export interface ReportedMachine extends Pick<TendedMachine, 'shiftId' | 'machineId' | 'machineName' | 'processName' | 'machineCode'> {
  machineNum?: string | number
  proportion: number
  type: number
}

export const sendErrorReport = (report: ReportedShift & { detail: ReportedMachine[] }) =>
  apiPost({ url: 'admin/error/report/addErrorReport', data: { ...report, type: '0' } })

/** Returns the keys of the reports that the user has sent about a shift. Reports that don't tell their shift count, too. */
export async function findReportsOn({ shiftStartTime }: ReportedShift, user: SessionInfo) {
  const { records } = await findErrorReports({ current: 1, size: 10 }, undefined, user)
  return keysOf(records.filter(row => ['', shiftStartTime].includes(row.shiftStartTime)).map(({ id, sent }) => ({ id, createTime: sent })))
}

/** Reads a request to approve a report, which stands in `originData`. */
export const readErrorRequest = record({
  ...readForm.fields,
  originData(sent): ErrorReport {
    const report = readFields(sent)
    return toErrorReport(report, readList(report.detail))
  },
})

export interface ReportRow extends RequestRow, ErrorReport {
  sent: string
  /** The machines that the worker really tended. If the back end doesn't tell them apart, all machines of the report. */
  right: TendedMachine[]
}

export async function findErrorReports(page: PageNumber, status: string | undefined, user: SessionInfo): Promise<Page<ReportRow>> {
  const workCode = user.syncJobNumber || undefined
  const found = await apiGet({
    url: 'admin/error/report/page',
    params: { ...page, jobNumber: workCode, workCode, approvalStatus: status },
  }, pageOf(anyRecord))
  const own = found.records.filter(record => isOwn(record, user))
  return {
    ...found,
    total: own.length < found.records.length ? undefined : found.total, // It also counts the reports of other users.
    records: own.map(toRow),
    // `isFollowed` needs the unfiltered page: without the reports of other users, a full page would look like the
    // last one.
    pages: page.current + (isFollowed(found, page) ? 1 : 0),
  }
}

function toRow(record: Fields): ReportRow {
  const detail = readList(record.detail)
  const report = toErrorReport(record, detail)
  return {
    ...report,
    right: report.tended.length ? report.tended : toMachines(detail),
    id: text(record.id) ?? '',
    processInstanceId: text(record.processInstanceId),
    status: Number(record.approvalStatus),
    hasReapply: isReplaced(record.hasReapply),
    sent: time(firstText(record, 'createTime', 'submitTime', 'updateTime')) ?? '',
  }
}

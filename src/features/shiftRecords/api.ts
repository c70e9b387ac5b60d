import { apiGet, apiPost, path } from '@/core'
import type { ShiftParams, ShiftScheduleEntry } from '@/kit'
import type { ShiftNote } from './model'

const notes = (name: string) => `admin/mesShiftHandoverRecord/${name}`

export type ProcessParams = { processNo: number, processName: string }

/** Notes of earlier shifts for this one. */
export const getLatestNotes = async (params: ShiftScheduleEntry & ProcessParams) =>
  await apiGet<ShiftNote[] | null>({ url: notes('getShiftHandover'), params: { ...params } }) ?? []

export const getNotes = async ({
  planStartTimeX, planEndTimeX, planStartTime, shiftCodeName, timeSpan, shiftType, processNo, processName,
}: ShiftScheduleEntry & ProcessParams) =>
  await apiGet<ShiftNote[] | null>({
    url: notes('getShiftHandoverList'),
    params: { planStartTimeX, planEndTimeX, planStartTime, shiftCodeName, timeSpan, shiftType, processNo, processName },
  }) ?? []

export const getOwnNotes = async ({ planStartTimeX, planEndTimeX, planStartTime, machineNo }: ShiftParams & { machineNo?: string }) =>
  await apiGet<ShiftNote[] | null>({ url: notes('getSubmitRecordHis'), params: { planStartTimeX, planEndTimeX, planStartTime, machineNo } }) ?? []

export const getNote = (id: string) => apiGet<ShiftNote | null>(path`admin/mesShiftHandoverRecord/${id}`)

export interface NewNote extends ShiftParams, ProcessParams {
  machineNo: string
  recordTime: string
  problemRecord: string
  urgency: number
  attachmentPath: string
}

export const sendNote = (data: NewNote) => apiPost({ url: 'admin/mesShiftHandoverRecord', data })

export const isWritten = async ({
  planStartTimeX, planEndTimeX, planStartTime, machineNo, recordTime, problemRecord, attachmentPath,
}: NewNote) =>
  (await getOwnNotes({ planStartTimeX, planEndTimeX, planStartTime, machineNo })).some(note =>
    note.recordTime === recordTime && note.problemRecord === problemRecord.trim() && (note.attachmentPath ?? '') === attachmentPath)

interface NotedMachine { machineNo: string, machineName?: string | null }

export const getMachines = async (params: ProcessParams) =>
  await apiGet<NotedMachine[] | null>({ url: 'mesmultidata/ZelShiftSchedule/workStandMachinelist', params }) ?? []

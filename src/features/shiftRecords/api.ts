/*
 * Reads and sends the notes that one shift leaves for the next. Lists of notes and a single note
 * go through the same reader, readShiftNote, so callers get one shape whichever request they use.
 * A new note can be looked up afterwards: findEqualNotes fetches the user's own notes with
 * getOwnNotes and keeps those with the same problem and attachments.
 */
import { apiGet, apiPost, listOrEmpty, path, record, text, textOrEmpty } from '@/core'
import { agreesWith, keysOf, type ShiftParams, type ShiftScheduleEntry } from '@/kit'
import { readShiftNote } from './model'

const noteUrl = (name: string) => `admin/mesShiftHandoverRecord/${name}`

export type ProcessParams = { processNo: number, processName: string }

/** Returns the notes that earlier shifts have left for the given shift. */
export const getLatestNotes = (params: ShiftScheduleEntry & ProcessParams) =>
  apiGet({ url: noteUrl('getShiftHandover'), params: { ...params } }, listOrEmpty(readShiftNote))

/**
 * Picks the parameters by name, so other fields of the shift entry stay out of this request,
 * whereas getLatestNotes sends the whole object.
 */
export const getNotes = ({
  planStartTimeX, planEndTimeX, planStartTime, shiftCodeName, timeSpan, shiftType, processNo, processName,
}: ShiftScheduleEntry & ProcessParams) =>
  apiGet({
    url: noteUrl('getShiftHandoverList'),
    params: { planStartTimeX, planEndTimeX, planStartTime, shiftCodeName, timeSpan, shiftType, processNo, processName },
  }, listOrEmpty(readShiftNote))

/**
 * Picks four fields because findEqualNotes passes the rest of a new note here. Without this,
 * recordTime, urgency and the process would end up in the query too.
 */
export const getOwnNotes = ({ planStartTimeX, planEndTimeX, planStartTime, machineNo }: ShiftParams & { machineNo?: string }) =>
  apiGet({
    url: noteUrl('getSubmitRecordHis'),
    params: { planStartTimeX, planEndTimeX, planStartTime, machineNo },
  }, listOrEmpty(readShiftNote))

export const getNote = (id: string) => apiGet(path`admin/mesShiftHandoverRecord/${id}`, readShiftNote)

export interface NewNote extends ShiftParams, ProcessParams {
  machineNo: string
  recordTime: string
  problemRecord: string
  /**
   * Takes the values of urgencies() in the model: 0 is important, 1 normal and 2 a warning. A
   * higher number is therefore not always more urgent.
   */
  urgency: number
  attachmentPath: string
}

export const sendNote = (data: NewNote) => apiPost({ url: 'admin/mesShiftHandoverRecord', data })

/** Returns the keys of the user's notes that equal a new one. Their times aren't compared, since lists may shorten them. */
export const findEqualNotes = async ({ problemRecord, attachmentPath, ...about }: NewNote) =>
  keysOf((await getOwnNotes(about)).filter(agreesWith({ problemRecord, attachmentPath })))

const readNotedMachine = record({ machineNo: textOrEmpty, machineName: text })

export const getMachines = (params: ProcessParams) =>
  apiGet({ url: 'mesmultidata/ZelShiftSchedule/workStandMachinelist', params }, listOrEmpty(readNotedMachine))

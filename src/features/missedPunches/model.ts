import { flag, formatDateTime, idAsSent, number, record, shortShiftName, text, time, type Read } from '@/core'
import type { InfoRow } from '@/kit'
import { inJson, readForm, requestRows, type RequestDetails } from '@/shared/approval'
import { punchStatus } from '@/shared/people'
import { asSent, field, phrase, t } from '@/texts'

/** A punch that is missing, too late or too early. */
export const readPunch = record({
  /** The start of the shift. */
  planStartTime: time,
  shiftName: text,
  /** 1 if two pairs of punches (in and out) belong to the day, 2 if only one pair does. */
  shiftType: number,
  /** A key of the dictionary with the parts of a shift. */
  workMode: idAsSent,
  /** 1 for clocking in, 2 for clocking out. */
  checkType: number,
  checkTime: time,
  /** The fault of the punch, as a key of a dictionary. Only punches with the codes 1 and 2 have a time. */
  type: idAsSent,
  /** Whether a correction of this punch is already waiting for approval. */
  hasAppClockIn: flag,
  /** The number of the earlier request about this punch. */
  businessCode: text,
})
export type MissedPunch = Read<typeof readPunch>

/**
 * Returns a text that identifies a punch. On a day without any punch, only `checkType` or `workMode` tells arrival
 * and departure apart.
 */
export const keyOf = ({ planStartTime, checkTime, shiftType, type, checkType, workMode }: MissedPunch) =>
  [planStartTime, checkTime, shiftType, type, checkType, workMode].join()

/** A function that returns the text for a code of a dictionary. */
type Label = (code: string | number | null | undefined) => string | undefined
interface PunchWords { modes: Label, states: Label }

const timeIn = (time: string | undefined, format: string) => formatDateTime(time, { format, fallback: '' })

/** Describes a punch, for example as "06-18 早 上半班下班打卡08:05 早退". */
export function formatMissedShiftLabel(punch: MissedPunch, { modes, states }: PunchWords) {
  const ways = { 1: t('checkin_module.onDuty'), 2: t('checkin_module.offDuty') }
  const halves = { 上班: t('leave_module.morningShift'), 下班: t('leave_module.afternoonShift') }
  const mode = modes(punch.workMode) ?? ''
  const part = punch.shiftType === 1
    ? [halves[mode as '上班'] ?? mode, ways[punch.checkType as 1] ?? '']
    : [{ 上班: ways[1], 下班: ways[2] }[mode] ?? mode]
  const time = ['1', '2'].includes(String(punch.type)) && timeIn(punch.checkTime, 'HH:mm')
  const state = states(punch.type) ?? ''
  const known = punchStatus(state)
  const pieces = [...part, time ? phrase(t('punchCard'), time) : ''].filter(Boolean)
  return [timeIn(punch.planStartTime, 'MM-dd'), shortShiftName(punch.shiftName), phrase(...pieces), known ? t(known.text) : state]
    .join(' ')
    .trim()
}

/** A request to correct a punch. */
export const readCorrection = record({
  ...readForm.fields,
  /** The punch, and the kind of the reason: 0 private, 1 work. Older requests have the punch only in the fields below. */
  originData: inJson(record({ ...readPunch.fields, reasonLabel: text })),
  replacementDate: time,
  shift: text,
  recordTime: time,
  workMode: idAsSent,
  shiftType: number,
  busiStatus: idAsSent,
  reasonType: text,
  reasonContent: text,
})
export type Correction = Read<typeof readCorrection>

export const punchIn = ({ originData, ...form }: Correction): MissedPunch => ({
  planStartTime: form.replacementDate,
  shiftName: form.shift,
  checkTime: form.recordTime,
  workMode: form.workMode,
  shiftType: form.shiftType,
  type: form.busiStatus,
  ...originData,
  businessCode: form.businessCode,
  hasAppClockIn: false,
})

/** Returns the fields that tell the punch of a request apart from the user's other ones. */
export function subjectOf(form: Correction) {
  const { planStartTime, checkType, workMode } = punchIn(form)
  return { planStartTime, checkType, workMode }
}

export function punchRows(request: RequestDetails<Correction>, labelOf: (form: Correction) => string): InfoRow[] {
  const { form } = request
  const { originData, remark, attachmentIds } = form
  const kind = { 0: t('checkin_module.reasonType0'), 1: t('checkin_module.reasonType1') }[originData?.reasonLabel ?? '']
  return [
    ...requestRows(request, t('checkin_module.applicant')),
    { label: t('checkin_module.missedShiftTime'), value: labelOf(form), main: true },
    { label: t('checkin_module.reason'), value: kind ? field(kind, remark) : remark },
    { label: t('attachments'), value: t('leader_module.none'), files: attachmentIds },
  ]
}

const witnessEnding = /: [^:]* , 工号\S+$/

/** Adds the name and the work number of the witness to the reason. A witness named earlier is replaced. */
export const withWitness = (reason: string, { name, workCode }: { name: string, workCode: string }) =>
  `${reason.replace(witnessEnding, '')}: ${name} ${asSent(`, 工号${workCode}`)}`

/** Whether the correction needs a witness: if the terminal was broken, or if the user forgot to punch. */
export const needsWitness = (kind: string, reason: string) => (kind === '1' && reason === '3') || (kind === '0' && reason === '1')

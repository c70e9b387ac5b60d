import { alsoNamed, fileIds, formatDateTime, idAsSent, number, record, text, time, type Read } from '@/core'
import { getCurrentShift, type InfoRow, type ShiftScheduleEntry } from '@/kit'
import { readForm, requestRows, type RequestDetails } from '@/shared/approval'
import { count, field, phrase, t, wordText, type TextKey } from '@/texts'

/** The parts of a day that a leave can cover. */
export const dayParts: readonly { value: number, label: TextKey, name: string }[] = [
  { value: 0, label: 'leave_module.fullDay', name: 'fullDay' },
  { value: 1, label: 'leave_module.morningShift', name: 'morningShift' },
  { value: 2, label: 'leave_module.afternoonShift', name: 'afternoonShift' },
]

/** The first and the last day of a leave, such as "2025-06-18". The types tell which part of the day counts, as in `dayParts`. */
export interface LeaveRange {
  leaveStartDate: string
  leaveStartDateType: number
  leaveEndDate: string
  leaveEndDateType: number
}

const parts = { wholeDay: 0, firstHalf: 1, secondHalf: 2 }

/**
 * Returns the first day for which the user can ask for leave: the day of the user's running shift until it ends,
 * otherwise today. The schedule lets the shift of day workers (type 1) last until the next morning, but they have gone
 * home by midnight.
 */
export function getFirstLeaveDay(shift: ShiftScheduleEntry | null, now: Date) {
  const running = shift && shift.shiftType !== 1 ? getCurrentShift([shift], now) : undefined
  return running?.planStartTime ?? formatDateTime(now, 'yyyy-MM-dd')
}

const isSingleDay = ({ leaveStartDate, leaveEndDate }: LeaveRange) => leaveStartDate === leaveEndDate

/**
 * Returns the changed leave. If several days have become a single one, its end takes the part of its start, so that a
 * half day doesn't count as a whole one.
 */
function withDays(before: LeaveRange, days: Partial<LeaveRange>): LeaveRange {
  const range = { ...before, ...days }
  const hadSeveralDays = !!before.leaveStartDate && !!before.leaveEndDate && !isSingleDay(before)
  return hadSeveralDays && isSingleDay(range) ? { ...range, leaveEndDateType: range.leaveStartDateType } : range
}

/** Changes the first day. A last day that is empty or equals the first day changes too, since most leaves take a single day. */
export const withFirstDay = (range: LeaveRange, day: string): LeaveRange =>
  withDays(range, { leaveStartDate: day, leaveEndDate: !range.leaveEndDate || isSingleDay(range) ? day : range.leaveEndDate })

/** Changes the part of the first day. On a leave of a single day, it is the part of the whole leave. */
export const withFirstPart = (range: LeaveRange, part: number): LeaveRange =>
  ({ ...range, leaveStartDateType: part, leaveEndDateType: isSingleDay(range) ? part : range.leaveEndDateType })

/**
 * Changes the last day. The half of a single day isn't taken over to another last day. A single day from its first to its
 * second half is a whole one.
 */
export function withLastDay(range: LeaveRange, day: string): LeaveRange {
  if (!isSingleDay(range) || day === range.leaveEndDate) return withDays(range, { leaveEndDate: day })
  const { leaveStartDateType: start, leaveEndDateType: end } = range
  const isWhole = start === parts.firstHalf && end === parts.secondHalf
  return { ...range, leaveStartDateType: isWhole ? parts.wholeDay : start, leaveEndDate: day, leaveEndDateType: parts.wholeDay }
}

export const withLastPart = (range: LeaveRange, part: number): LeaveRange => ({ ...range, leaveEndDateType: part })

/** Returns what is wrong with the first day. An empty day isn't wrong yet. */
export const findFirstDayFault = ({ leaveStartDate }: LeaveRange, earliest: string): TextKey | undefined =>
  leaveStartDate && leaveStartDate < earliest ? 'leave_module.leaveDateCannotBeforeToday' : undefined

/** Returns what is wrong with the last day. An empty day isn't wrong yet. */
export function findLastDayFault(range: LeaveRange, earliest: string): TextKey | undefined {
  const { leaveStartDate, leaveStartDateType, leaveEndDate, leaveEndDateType } = range
  if (!leaveEndDate) return undefined
  if (leaveEndDate < earliest) return 'leave_module.leaveDateCannotBeforeToday'
  const endsBeforeStart = isSingleDay(range)
    ? leaveStartDateType === parts.secondHalf && leaveEndDateType === parts.firstHalf
    : leaveEndDate < leaveStartDate
  return endsBeforeStart ? 'leave_module.endTimeMustAfterStartTime' : undefined
}

/** A request for leave. Older requests have other names for some fields. */
export const readLeave = record({
  ...readForm.fields,
  leaveType: idAsSent,
  leaveTypeName: text,
  leaveStartDate: alsoNamed(time, 'leaveStartTime', 'startTime'),
  leaveStartDateType: text,
  leaveStartDateTypeName: text,
  leaveEndDate: alsoNamed(time, 'leaveEndTime', 'endTime'),
  leaveEndDateType: text,
  leaveEndDateTypeName: text,
  leaveDays: number,
  remark: alsoNamed(text, 'leaveReason', 'reason'),
  proofMaterials: alsoNamed(fileIds, 'leaveAttachmentIds', 'attachmentIds'),
})
export type Leave = Read<typeof readLeave>

const partIn = (code: string | undefined) => dayParts.find(({ value, name }) => code === String(value) || code === name)

const toDay = (written: string | undefined) => formatDateTime(written, { format: 'yyyy-MM-dd', fallback: '' })

export const startOfLeave = (leave: Leave) => toDay(leave.leaveStartDate)

/** Returns the fields that tell a leave apart from the user's other ones. */
export const subjectOf = (leave: Leave) => ({
  type: number(leave.leaveType), // Some lists have the name of the kind in its place.
  first: startOfLeave(leave),
  firstPart: partIn(leave.leaveStartDateType)?.value,
  last: toDay(leave.leaveEndDate),
  lastPart: partIn(leave.leaveEndDateType)?.value,
})

/** Returns the days and the parts of the day that a leave covers, for a form that repeats it. */
export const rangeOf = (leave: Leave): LeaveRange => ({
  leaveStartDate: startOfLeave(leave),
  leaveStartDateType: partIn(leave.leaveStartDateType)?.value ?? parts.wholeDay,
  leaveEndDate: toDay(leave.leaveEndDate),
  leaveEndDateType: partIn(leave.leaveEndDateType)?.value ?? parts.wholeDay,
})

/**
 * Returns the start and the end of a leave, such as "2025-06-18 上半班" (first half of the shift). Older requests have a
 * time in place of the part of the day: "2025-06-18 14:00".
 */
function momentsOf(leave: Leave) {
  const partOf = (code: string | undefined) => {
    const part = partIn(code)
    return part ? t(part.label) : ''
  }
  function momentOf(written: string | undefined, part: string) {
    const moment = formatDateTime(written, { format: 'yyyy-MM-dd HH:mm', fallback: '' }).replace(' 00:00', '')
    return moment && `${moment} ${part}`.trim()
  }
  return {
    start: momentOf(leave.leaveStartDate, leave.leaveStartDateTypeName || partOf(leave.leaveStartDateType)),
    end: momentOf(leave.leaveEndDate, leave.leaveEndDateTypeName || partOf(leave.leaveEndDateType)),
  }
}

/** Returns the start and the end of a leave as lines of text. */
export function leaveTimes(leave: Leave) {
  const { start, end } = momentsOf(leave)
  return [field(t('leave_module.startTime'), start), field(t('leave_module.endTime'), end)]
}

/** Summarises a leave for its approvers, line by line: kind and length, start, end, reason. */
export function leaveSummary(leave: Leave) {
  const length = leave.leaveDays && count(leave.leaveDays, t('tian'))
  return [[wordText(leave.leaveTypeName), length].filter(Boolean).join(' · '), ...leaveTimes(leave), leave.remark]
    .filter(line => !!line) as string[]
}

export function leaveRows(request: RequestDetails<Leave>): InfoRow[] {
  const { form } = request
  const { start, end } = momentsOf(form)
  return [
    ...requestRows(request, t('leave_module.applicant')),
    { label: t('leave_module.leaveType'), value: form.leaveTypeName },
    { label: t('leave_module.startTime'), value: start, main: true },
    { label: t('leave_module.endTime'), value: end, main: true },
    { label: t('leave_module.durationDay'), value: form.leaveDays ? phrase(String(form.leaveDays), t('tian')) : undefined },
    { label: t('leave_module.leaveReason'), value: form.remark },
    {
      label: t('leave_module.attachments'),
      value: t('leader_module.none'),
      files: form.proofMaterials,
    },
  ]
}

import { formatDateTime } from '@/core'
import type { InfoRow } from '@/kit'
import { getFirstFilled, requestRows, type Fields, type RequestDetails } from '@/shared/approval'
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

export const isFirstHalf = (part: number) => part === 1
export const isSecondHalf = (part: number) => part === 2

export const partIn = (code: unknown) => dayParts.find(({ value, name }) => String(code) === String(value) || code === name)

export const dayIn = (form: Fields, ...names: string[]) => formatDateTime(getFirstFilled(form, ...names), { format: 'yyyy-MM-dd', fallback: '' })

/** Returns the start and the end of a leave, such as "2025-06-18 上半班" (first half of the shift). */
function momentsOf(form: Fields) {
  const momentOf = (side: 'Start' | 'End', ...others: string[]) => {
    const day = dayIn(form, `leave${side}Date`, ...others)
    const part = partIn(form[`leave${side}DateType`])
    return day && `${day} ${form[`leave${side}DateTypeName`] || (part ? t(part.label) : '')}`.trim()
  }
  return { start: momentOf('Start', 'leaveStartTime', 'startTime'), end: momentOf('End', 'leaveEndTime', 'endTime') }
}

/** Returns the start and the end of a leave as lines of text. */
export function leaveTimes(form: Fields) {
  const { start, end } = momentsOf(form)
  return [field(t('leave_module.startTime'), start), field(t('leave_module.endTime'), end)]
}

const reasonOf = (form: Fields) => getFirstFilled(form, 'remark', 'leaveReason', 'reason')

/** Summarises a leave for its approvers, line by line: kind and length, start, end, reason. */
export function leaveSummary(form: Fields) {
  const kind = wordText(getFirstFilled(form, 'leaveTypeName'))
  const length = form.leaveDays && count(String(form.leaveDays), t('tian'))
  return [[kind, length].filter(Boolean).join(' · '), ...leaveTimes(form), reasonOf(form)].filter(line => !!line) as string[]
}

export const startOfLeave = (form: Fields) => dayIn(form, 'leaveStartDate', 'leaveStartTime', 'startTime')

/** Returns the rows about a request for leave, for applicants and approvers. */
export function leaveRows(request: RequestDetails): InfoRow[] {
  const { form } = request
  const { start, end } = momentsOf(form)
  const files = getFirstFilled(form, 'proofMaterials', 'leaveAttachmentIds', 'attachmentIds')
  return [
    ...requestRows(request, t('leave_module.applicant')),
    { label: t('leave_module.leaveType'), value: getFirstFilled(form, 'leaveTypeName') },
    { label: t('leave_module.startTime'), value: start, main: true },
    { label: t('leave_module.endTime'), value: end, main: true },
    { label: t('leave_module.durationDay'), value: form.leaveDays ? phrase(String(form.leaveDays), t('tian')) : undefined },
    { label: t('leave_module.leaveReason'), value: reasonOf(form) },
    { label: t('leave_module.attachments'), value: t('leader_module.none'), files },
  ]
}

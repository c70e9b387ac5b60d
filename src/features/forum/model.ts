import dayjs from 'dayjs'
import {
  anyRecord, fileIds, formatDateTime, number, oneOf, orElse, record, shiftStarts, text, textOrEmpty, time, typedText, type Read,
} from '@/core'
import type { Mark } from '@/kit'
import { count, t } from '@/texts'

export const boards = ['production', 'life', 'complaint', 'shiftHelp'] as const
export type Board = typeof boards[number]

export const parts = ['full', 'firstHalf', 'secondHalf', 'hours'] as const
export type Part = typeof parts[number]

/** A shift of the roster. Some back ends leave out its name. */
export const readShift = record({ planStartTimeX: orElse(time, ''), planEndTimeX: orElse(time, ''), shiftCodeName: text })
export type Shift = Read<typeof readShift>

const readSwapFields = record({
  ...readShift.fields,
  jobNumber: textOrEmpty,
  factoryName: textOrEmpty,
  postName: text,
  phone: textOrEmpty,
  part: orElse(oneOf(...parts), 'full' as const),
  startTime: orElse(time, ''),
  endTime: orElse(time, ''),
  reason: textOrEmpty,
})

/**
 * A request for a colleague to take over a part of a shift. It is stored as data, so that each reader sees it in
 * their own language.
 */
export type Swap = Read<typeof readSwapFields>

/** Returns undefined if the part of the shift or the times are missing. Such a request can only be shown as its plain text. */
function readSwap(sent: unknown): Swap | undefined {
  const swap = readSwapFields(sent)
  return swap?.startTime && swap.endTime && oneOf(...parts)(anyRecord(sent)?.part) ? swap : undefined
}

export const readPost = record({
  id: textOrEmpty,
  board: oneOf(...boards),
  content: typedText,
  /** Ids of photos and films, separated by commas. */
  files: fileIds,
  /** The id of the author. */
  createBy: textOrEmpty,
  createByName: text,
  oaAvatarUrl: text,
  postName: text,
  createTime: orElse(time, ''),
  commentCount: orElse(number, 0),
  swap: readSwap,
})

export interface Post extends Read<typeof readPost> {
  /** Changes when the user writes a comment. */
  commentCount: number
  like: Mark
  favourite: Mark
}

const write = (time: dayjs.Dayjs) => time.format('YYYY-MM-DD HH:mm:ss')

/** Returns the whole hours between a time and the end of the shift. */
export const hoursFrom = ({ planEndTimeX }: Shift, start: string) => dayjs(planEndTimeX).diff(start, 'hour')

/** Returns the times at which a part of the shift can begin: each full hour that leaves at least one hour. */
export const startsOf = (shift: Shift) =>
  Array.from({ length: hoursFrom(shift, shift.planStartTimeX) }, (_, hour) => write(dayjs(shift.planStartTimeX).add(hour, 'hour')))

export function spanOf(
  shift: Shift,
  part: Part,
  chosen: { start?: string | null, hours?: number | null } = {},
): Pick<Swap, 'startTime' | 'endTime'> {
  const { planStartTimeX: start, planEndTimeX: end } = shift
  if (part === 'hours') return { startTime: chosen.start!, endTime: write(dayjs(chosen.start).add(chosen.hours!, 'hour')) }
  const middle = write(dayjs(start).add(dayjs(end).diff(start) / 2))
  return { startTime: part === 'secondHalf' ? middle : start, endTime: part === 'firstHalf' ? middle : end }
}

const names: Record<Exclude<Part, 'hours'>, () => string> = {
  full: () => t('forum_module.shiftHelp.typeFullShift'),
  firstHalf: () => t('forum_module.shiftHelp.typeFirstHalf'),
  secondHalf: () => t('forum_module.shiftHelp.typeSecondHalf'),
}
export const partName = (part: Part) => part === 'hours' ? t('forum_module.shiftHelp.typeHour') : names[part]()
export const hoursText = (hours: number) => count(hours, t('forum_module.shiftHelp.typeHour'))

export function shiftText({ planStartTimeX, shiftCodeName }: Shift) {
  const isLate = shiftCodeName ? shiftCodeName.startsWith('晚') : planStartTimeX.slice(11, 16) >= shiftStarts.late
  return `${formatDateTime(planStartTimeX, 'MM-dd')} ${isLate ? t('eveningShift') : t('morningShift')}`
}

/** Removes the colon that many labels end with. */
export const removeColon = (label: string) => label.replace(/\s*[:：]\s*$/, '')

function labelFields({ part, startTime, endTime, reason, ...shift }: Swap) {
  const length = part === 'hours' ? hoursText(dayjs(endTime).diff(startTime, 'hour')) : partName(part)
  return {
    shift: [t('forum_module.shiftHelp.shift'), shiftText(shift)],
    length: [t('forum_module.shiftHelp.duration'), length],
    start: [t('forum_module.shiftHelp.startTime'), formatDateTime(startTime, 'MM-dd HH:mm')],
    end: [t('forum_module.shiftHelp.endTime'), formatDateTime(endTime, 'MM-dd HH:mm')],
    reason: [t('forum_module.shiftHelp.reason'), reason],
  } as const
}

export const swapRows = (swap: Swap) =>
  Object.entries(labelFields(swap)).map(([name, [label, value]]) => ({ label: removeColon(label), value, wide: name === 'reason' }))

/** Returns the request as plain text, for older versions of the app that can't read its fields. */
export function swapContent(swap: Swap) {
  const { shift, length, start, end, reason } = labelFields(swap)
  const lines = swap.part === 'hours' ? [shift, length, start, end, reason] : [shift, length, reason]
  return [...askerRows(swap).map(({ label, value }) => `${label}：${value ?? ''}`), ...lines.map(line => line.join(''))].join('\n')
}

/** The rows about the worker who asks for help, with the phone number. */
export const askerRows = ({ jobNumber, factoryName, postName, phone }: Pick<Swap, 'jobNumber' | 'factoryName' | 'postName' | 'phone'>) => [
  { label: t('forum_module.shiftHelp.jobNumber'), value: jobNumber },
  { label: t('efficiency_module.factory'), value: factoryName },
  { label: t('forum_module.shiftHelp.role'), value: postName },
  { label: t('forum_module.shiftHelp.phone'), value: phone },
]

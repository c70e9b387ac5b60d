import { asSent } from '@/texts'

/** What stands in place of a shift where there is none to choose from. */
const placeholders: unknown[] = asSent(['网络超时', '加载失败', '暂无排班'])

export const isShiftPlaceholder = (value: unknown): value is string => placeholders.includes(value)

/** "早班" → "早", "白班" → "早" */
export function normalizeShiftName(shiftCodeName: string | null | undefined): string {
  const name = (shiftCodeName ?? '').replace('(清洁工)', '').replace('班', '').trim()
  return name === '白' ? asSent('早') : name
}

/** A shift as lists offer it: "06-18 早" */
export function formatShiftLabel(planStartTime: string | null | undefined, shiftCodeName?: string | null): string {
  const date = planStartTime ?? ''
  if (isShiftPlaceholder(date)) return date
  const [, month, day] = /^\d{4}\D(\d{1,2})\D(\d{1,2})/.exec(date) ?? []
  const shown = month && day ? `${month.padStart(2, '0')}-${day.padStart(2, '0')}` : date
  return `${shown} ${normalizeShiftName(shiftCodeName)}`.trim()
}

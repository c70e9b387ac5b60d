/** What a shift list holds in place of its shifts when there are none to choose from. */
export const TIME_OUT_KEY = '网络超时'
export const LOAD_FAIL_KEY = '加载失败'
export const NO_DATA_KEY = '暂无排班'

const placeholders: unknown[] = [TIME_OUT_KEY, LOAD_FAIL_KEY, NO_DATA_KEY]

export const isShiftPlaceholder = (value: unknown): value is string => placeholders.includes(value)

/** "早班" → "早", "白班" → "早" */
export function normalizeShiftName(shiftCodeName: string | null | undefined): string {
  const name = (shiftCodeName ?? '').replace('(清洁工)', '').replace('班', '').trim()
  return name === '白' ? '早' : name
}

/** A shift as lists offer it: "06-18 早" */
export function formatShiftLabel(planStartTime: string | null | undefined, shiftCodeName?: string | null): string {
  const date = planStartTime ?? ''
  if (isShiftPlaceholder(date)) return date
  const [, month, day] = /^\d{4}\D(\d{1,2})\D(\d{1,2})/.exec(date) ?? []
  const shown = month && day ? `${month.padStart(2, '0')}-${day.padStart(2, '0')}` : date
  return `${shown} ${normalizeShiftName(shiftCodeName)}`.trim()
}

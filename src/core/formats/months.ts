import { now } from '@/platform'
import { dateText } from '@/texts'
import { formatDateTime } from './times'
import { NO_VALUE } from './values'

/** Writes the day of the month: "2025-06-08" is "8日". */
export function dayText(date: string | null | undefined) {
  const day = formatDateTime(date, 'd')
  return day === NO_VALUE ? day : dateText({ day })
}

/** Returns the month as two digits: "06" for "2025-06", "2025-06-01", "202506", "6月" or "6". Empty if it is missing. */
export const monthDigits = (sent = '') => /^(?:\d{4}\D?)?(\d\d?)/.exec(sent)?.[1]!.padStart(2, '0') ?? ''

interface MonthList {
  count?: number
  baseDate?: Date
  labelFormatter?: (year: number, month: number, value: string) => string
  /** A month that the list always offers, even if it is older than the others. */
  includeValue?: string
  includeValueLabel?: string
}

const yearAndMonth = (year: number, month: number) => dateText({ year, month })

/** The month of `baseDate` and the months before it, newest first, with values such as "2025-06". */
export function buildMonthOptions(list: MonthList = {}): { label: string, value: string }[] {
  const { count = 12, baseDate = now(), labelFormatter = yearAndMonth, includeValue, includeValueLabel = includeValue } = list
  const months = Array.from({ length: count }, (_, back) => {
    const first = new Date(baseDate.getFullYear(), baseDate.getMonth() - back)
    const [year, month] = [first.getFullYear(), first.getMonth() + 1]
    const value = `${year}-${String(month).padStart(2, '0')}`
    return { label: labelFormatter(year, month, value), value }
  })
  if (!includeValue || months.some(month => month.value === includeValue)) return months
  return [{ label: includeValueLabel!, value: includeValue }, ...months]
}

export const buildMonthValues = (list: Omit<MonthList, 'labelFormatter' | 'includeValueLabel'> = {}): string[] =>
  buildMonthOptions(list).map(month => month.value)

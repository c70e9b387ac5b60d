import { dateText } from '@/texts'

/** Writes a month in the user's language: "2025-06" is "2025年6月". */
export const monthText = (month: string) => dateText({ year: month.slice(0, 4), month: Number(month.slice(5, 7)) })

/** All months between two days, newest first. */
export function monthsBetween(first: string, last: string) {
  const numberOf = (day: string) => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7)) - 1
  const newest = numberOf(last)
  return Array.from({ length: newest - numberOf(first) + 1 }, (_, back) =>
    `${Math.floor((newest - back) / 12)}-${String((newest - back) % 12 + 1).padStart(2, '0')}`)
}

import { formatDateTime, momentOf } from '@/core/formats'
import { getWorkingDay } from '../../data/calendar'

interface Point {
  /**
   * A month, a day, or the start of a shift or an hour: "2025-06", "2025-06-18" or "2025-06-18 22:00". Points with an
   * empty time aren't drawn.
   */
  at: string
  value: number | null | undefined
}

export interface Series {
  name: string
  points: readonly Point[]
  shape?: 'line' | 'area' | 'column'
  axis?: 'left' | 'right'
  color?: string
}

/** Whether a chart of these series has any value. */
export const hasFigures = (series: readonly Series[]) => series.some(({ points }) => points.some(({ at, value }) => at && value != null))

const colors = 12

export const colorAt = (place: number) => `var(--chart-${place % colors + 1})`

/** The times of all series without duplicates, earliest first. */
export const joinedAts = (series: readonly Series[]) =>
  [...new Set(series.flatMap(({ points }) => points.map(({ at }) => at)))].filter(Boolean).sort()

/** The values of a series at the joined times; null where the series has none. */
export function valuesAlong(ats: readonly string[], { points }: Series): (number | null)[] {
  const values = new Map(points.map(({ at, value }) => [at, value]))
  return ats.map(at => values.get(at) ?? null)
}

const shiftLength = 12 * 60 * 60_000

/**
 * The number of points whose month, day, shift or hour is over. The values of the others still grow, so they would
 * look like a collapse.
 */
export function countFinished(ats: readonly string[], now: Date): number {
  const today = formatDateTime(getWorkingDay(now), 'yyyy-MM-dd')
  const times = ats.map(at => momentOf(at).getTime())
  const length = Math.min(shiftLength, ...times.slice(1).map((time, place) => time - times[place]!))
  const isOver = (at: string, place: number) =>
    at.length > today.length ? times[place]! + length <= now.getTime() : at < today.slice(0, at.length)
  const running = ats.findIndex((at, place) => !isOver(at, place))
  return running < 0 ? ats.length : running
}

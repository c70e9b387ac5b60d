interface Point {
  /** A time that sorts as text: "2025-06", "2025-06-18" or "2025-06-18 22:00". */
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
export const hasFigures = (series: readonly Series[]) => series.some(({ points }) => points.some(({ value }) => value != null))

const colors = 12

export const colorAt = (place: number) => `var(--chart-${place % colors + 1})`

/** The times of all series without duplicates, earliest first. */
export const joinedAts = (series: readonly Series[]) => [...new Set(series.flatMap(({ points }) => points.map(({ at }) => at)))].sort()

/** The values of a series at the joined times; null where the series has none. */
export function valuesAlong(ats: readonly string[], { points }: Series): (number | null)[] {
  const values = new Map(points.map(({ at, value }) => [at, value]))
  return ats.map(at => values.get(at) ?? null)
}

export interface Point { at: string, value: number | null | undefined }

export interface Series {
  name: string
  points: readonly Point[]
  shape?: 'line' | 'area' | 'column'
  axis?: 'left' | 'right'
  color?: string
}

/**
 * Every `at` of the series once. Series may have gaps: where all of them rise, or all fall, so does the result;
 * else the points keep the order in which they come, such as the hours of a night shift.
 */
export function joinedAts(series: readonly Series[]): string[] {
  const orders = series.map(({ points }) => points.map(({ at }) => at))
  const ats = [...new Set(orders.flat())]
  if (orders.every(isRising)) return ats.sort()
  if (orders.every(order => isRising([...order].reverse()))) return ats.sort().reverse()
  return ats
}

const isRising = (ats: readonly string[]) => ats.every((at, index) => index === 0 || ats[index - 1]! <= at)

/** The values of one series along the joined `at`s, null where it has none. */
export function valuesAlong(ats: readonly string[], { points }: Series): (number | null)[] {
  const values = new Map(points.map(({ at, value }) => [at, value]))
  return ats.map(at => values.get(at) ?? null)
}

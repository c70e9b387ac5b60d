interface Point { at: string, value: number | null | undefined }

export interface Series {
  name: string
  points: readonly Point[]
  shape?: 'line' | 'area' | 'column'
  axis?: 'left' | 'right'
  color?: string
}

const colors = 12

export const colorAt = (place: number) => `var(--chart-${place % colors + 1})`

/**
 * Every `at` of the series once, the earliest first, also where they come newest first. Days and months tell their order themselves;
 * of others, such as the hours of a night shift, each series does.
 */
export function joinedAts(series: readonly Series[]): string[] {
  const orders = series.map(({ points }) => points.map(({ at }) => at)).map(ats => isRising(ats.toReversed()) ? ats.toReversed() : ats)
  return orders.every(isRising) ? [...new Set(orders.flat())].sort() : orders.reduce(merge, [])
}

const isRising = (ats: readonly string[]) => ats.every((at, place) => place === 0 || ats[place - 1]! <= at)

/** Puts what only one of them has behind what stands before it there. */
function merge(ats: readonly string[], others: readonly string[]) {
  const merged = [...ats]
  let end = 0
  for (const at of others) {
    if (!merged.includes(at)) merged.splice(end, 0, at)
    end = merged.indexOf(at) + 1
  }
  return merged
}

/** The values of one series along the joined `at`s, null where it has none. */
export function valuesAlong(ats: readonly string[], { points }: Series): (number | null)[] {
  const values = new Map(points.map(({ at, value }) => [at, value]))
  return ats.map(at => values.get(at) ?? null)
}

type Spot = readonly [x: number, y: number]

/** Splits values at their gaps. Each run becomes a line of its own. */
export function runsOf(values: readonly (number | null)[], height: (value: number) => number): Spot[][] {
  const runs: Spot[][] = []
  values.forEach((value, index) => {
    if (value === null) return
    const spot = [index + 0.5, height(value)] as const
    if (index > 0 && values[index - 1] !== null) runs[runs.length - 1]!.push(spot)
    else runs.push([spot])
  })
  return runs
}

/**
 * Draws a smooth path through the points. Between two points it never leaves the range of their values. With `from`
 * and `to`, only the part between these two points is drawn.
 */
export function curveThrough(spots: readonly Spot[], from = 0, to = spots.length - 1): string {
  const slopes = spots.map((_, index) => slopeAt(spots, index))
  return spots
    .map(([x, y], index) => {
      if (index < from || index > to) return ''
      const before = spots[index - 1]
      if (!before || index === from) return `M${text(x)},${text(y)}`
      const third = (x - before[0]) / 3
      return `C${text(before[0] + third)},${text(before[1] + slopes[index - 1]! * third)} ${text(x - third)},${text(y - slopes[index]! * third)} ${text(x)},${text(y)}`
    })
    .join('')
}

function slopeAt(spots: readonly Spot[], index: number) {
  const [before, here, after] = [spots[index - 1], spots[index], spots[index + 1]]
  if (!before || !here || !after) return 0
  const rise = steepness(before, here)
  const next = steepness(here, after)
  return rise * next <= 0 ? 0 : 2 * rise * next / (rise + next)
}

const steepness = ([x0, y0]: Spot, [x, y]: Spot) => (y - y0) / (x - x0)

const text = (number: number) => +number.toFixed(3)

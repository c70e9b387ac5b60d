interface Scale { min: number, max: number, ticks: number[] }

const divisions = 5

interface Ends { min?: number, max?: number }

/**
 * Returns an axis with five equal steps that ends at a round number above the highest value. It starts at 0, or at a
 * round number below the lowest value with `from: 'lowest'`. The ends in `given` are kept.
 */
export function scaleOf(values: readonly (number | null)[], given: Ends = {}, from: 'zero' | 'lowest' = 'zero'): Scale {
  const known = values.filter(value => value !== null)
  const found = endsOf(known, given, from)
  const { min = found.min, max = found.max } = given
  return { min, max, ticks: Array.from({ length: divisions + 1 }, (_, index) => min + (max - min) * index / divisions) }
}

function endsOf(values: readonly number[], given: Ends, from: 'zero' | 'lowest') {
  const lowest = Math.min(...values)
  const highest = given.max ?? Math.max(...values)
  const roundStep = values.every(Number.isInteger) ? wholeStep : anyStep
  if (from === 'zero' || given.min !== undefined || !(lowest < highest)) {
    const min = given.min ?? Math.min(0, lowest)
    return { min, max: min + divisions * roundStep((Math.max(min, highest) - min || 1) / divisions) }
  }
  if (given.max !== undefined) return { min: given.max - divisions * roundStep((given.max - lowest) / divisions), max: given.max }
  let step = roundStep((highest - lowest) / divisions)
  const min = () => Math.floor(lowest / step) * step
  while (min() + divisions * step < highest) step = roundStep(step * 1.01)
  return { min: min(), max: min() + divisions * step }
}

/** The ticks as text, with enough decimals to tell them apart. */
export function tickTexts({ ticks }: Scale, decimals?: number): string[] {
  if (decimals !== undefined) return ticks.map(tick => tick.toFixed(decimals))
  const places = Math.max(0, 1 - Math.floor(Math.log10(ticks[1]! - ticks[0]! || 1)))
  return ticks.map(tick => String(+tick.toFixed(places)))
}

function anyStep(step: number) {
  const power = 10 ** Math.floor(Math.log10(step))
  return [1, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10].find(round => round * power >= step * 0.999999)! * power
}

/** Rounds a step up to a whole number, for counts such as those of spindles. */
const wholeStep = (step: number) => Math.ceil(anyStep(Math.max(1, step)))

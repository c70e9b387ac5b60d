interface Scale { min: number, max: number, ticks: number[] }

const divisions = 5

/** From 0 (or the lowest value below it) to a round number above the highest, in five even steps; a given end stays as it is. */
export function scaleOf(values: readonly (number | null)[], given: { min?: number, max?: number } = {}): Scale {
  const known = values.filter(value => value !== null)
  const min = given.min ?? Math.min(0, ...known)
  const highest = Math.max(min, ...known)
  const max = given.max ?? min + divisions * roundStep((highest - min || 1) / divisions)
  return { min, max, ticks: Array.from({ length: divisions + 1 }, (_, index) => min + (max - min) * index / divisions) }
}

/** The ticks as people read them: exact enough to tell each from the next. */
export function tickTexts({ ticks }: Scale, decimals?: number): string[] {
  if (decimals !== undefined) return ticks.map(tick => tick.toFixed(decimals))
  const places = Math.max(0, 1 - Math.floor(Math.log10(ticks[1]! - ticks[0]! || 1)))
  return ticks.map(tick => String(+tick.toFixed(places)))
}

function roundStep(step: number) {
  const power = 10 ** Math.floor(Math.log10(step))
  return [1, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10].find(round => round * power >= step * 0.999999)! * power
}

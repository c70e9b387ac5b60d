/*
 * Checks how rows of several yarns become one total per day, above all that a missing value stays
 * missing while a real 0 stays 0.
 */
import { expect, it } from 'vitest'
import { addUp, joinKinds, type OutputPoint } from '../model'

const point = (output?: number | null, efficiency?: number | null): OutputPoint => ({ at: '2025-06-16', output, efficiency })

// In the first case the efficiency is (1200 × 90 + 1800 × 95) / 3000 = 93, where a plain average
// would give 92.5. In the last case the weights add up to 0, so there is no efficiency to compute.
it.each<[string, OutputPoint[], { output: number | null, efficiency: number | null }]>([
  ['the yarns of a day, with the efficiency weighted by output', [point(1200, 90), point(1800, 95)], { output: 3000, efficiency: 93 }],
  ['the known values if one is missing', [point(1200, 90), point(null, 40), point(undefined)], { output: 1200, efficiency: 90 }],
  ['no value, instead of 0, if all are missing', [point(null, 90)], { output: null, efficiency: null }],
  ['the value 0 for an output of 0', [point(0, 90)], { output: 0, efficiency: null }],
])('the total of a day has %s', (_, points, sum) => {
  // The point of another day must stay out of the sum.
  expect(addUp([...points, { at: '2025-06-17', output: 7 }])).toEqual([
    { at: '2025-06-16', ...sum },
    { at: '2025-06-17', output: 7, efficiency: null },
  ])
})

it('a day with two yarns is one row with their sum', () => {
  const rows = [
    { workDate: '2025-06-16', productName: 'JC 40S', dayOutput: 15, nightOutput: 15 },
    { workDate: '2025-06-16', productName: 'JC 60S', dayOutput: 16, whiteOutput: 16 },
    { workDate: '2025-06-17', productName: 'JC 60S', dayOutput: null },
  ]
  // 15 + 16 gives 31. `whiteOutput` is known for one yarn only and stays 16.
  expect(joinKinds(rows).map(({ dayOutput, whiteOutput, kinds }) => [dayOutput, whiteOutput, kinds.length])).toEqual([
    [31, 16, 2], [undefined, undefined, 1],
  ])
})

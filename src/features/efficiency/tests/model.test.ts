/*
 * Checks the rounding and the limits of chart axes: 97.8 per cent plus 5 would round up to 103,
 * but ends at 100.
 */
import { expect, it } from 'vitest'
import { findAxisEnds } from '../model'

it.each([
  ['efficiency', [97.8, 91.2], { min: 86, max: 100 }],
  ['efficiency', [3, 40.5], { min: 0, max: 46 }],
  ['speed', [17_800, 19_600], { min: 17_000, max: 21_000 }],
  ['speed', [0, 300], { min: 0, max: 1000 }],
] as const)('the axis of %s %j leaves room at both ends', (figure, values, ends) => expect(findAxisEnds(figure, values)).toEqual(ends))

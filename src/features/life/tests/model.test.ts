/*
 * Checks how `asAmount` cleans typed text. In the second row, the parts after the first point join
 * to 2345 and are cut to 23.
 */
import { expect, it } from 'vitest'
import { asAmount } from '../model'

it.each([
  ['12.345', '12.34'],
  ['1.2.345', '1.23'],
  ['二十abc', ''],
  ['100', '100'],
  ['.5', '.5'],
  ['8.', '8.'],
])('the typed amount %s becomes %s', (typed, amount) => {
  expect(asAmount(typed)).toBe(amount)
})

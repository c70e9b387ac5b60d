import { expect, it } from 'vitest'
import { timeToDoffing } from '../parts/columns'

it.each([
  [3725, '62分5秒后'],
  ['3600', '60分后'],
  [59.9, '0分59秒后'],
  [0, '--'],
  [-5, '--'],
  [null, '--'],
  ['', '--'],
  ['soon', '--'],
])('%j seconds are %s', (seconds, text) => {
  expect(timeToDoffing(seconds)).toBe(text)
})

/*
 * Checks the time picker's calculations on plain strings. boundsOf turns a first and a last time
 * into limits, wheelsOf builds the columns for a chosen time within them, and nearest moves a time
 * outside them to the closer limit.
 */
import { describe, expect, it } from 'vitest'
import { boundsOf, nearest, wheelsOf } from '../moment'

/**
 * Sums up a column as its first and last text, its length and the chosen text. From 21 to 09
 * across midnight there are 3 + 10 = 13 hours.
 */
const offered = (moment: string, first: string, last: string) =>
  wheelsOf(moment, boundsOf(first, last)).map(({ options, chosen }) => {
    const texts = options.map(({ text }) => text)
    return `${texts[0]}–${texts.at(-1)} (${texts.length}) at ${options.find(({ value }) => value === chosen)?.text}`
  })

describe('the columns of a time picker', () => {
  // The shift of 24 hours offers 09 twice, so the texts alone can't tell which is chosen. Its
  // minutes 00–30 show that it is the later one, since the first would have 30–59. Seconds get a
  // column if the moment has them, not because the limits do.
  it.each([
    ['of a night shift', '2025-06-18 00:20', '2025-06-17 21:30:00', '2025-06-18 09:30:00', ['21–09 (13) at 00', '00–59 (60) at 20']],
    ['in its first hour', '2025-06-17 21:40', '2025-06-17 21:30:00', '2025-06-18 09:30:00', ['21–09 (13) at 21', '30–59 (30) at 40']],
    ['in its last hour', '2025-06-18 09:10', '2025-06-17 21:30:00', '2025-06-18 09:30:00', ['21–09 (13) at 09', '00–30 (31) at 10']],
    [
      'of a shift of 24 hours, at its end',
      '2025-06-18 09:00',
      '2025-06-17 09:30:00',
      '2025-06-18 09:30:00',
      ['09–09 (25) at 09', '00–30 (31) at 00'],
    ],
    [
      'of some days, with seconds',
      '2025-06-18 14:20:05',
      '2025-06-01',
      '2025-06-18 14:20:10',
      ['06-01–06-18 (18) at 06-18', '00–14 (15) at 14', '00–20 (21) at 20', '00–10 (11) at 05'],
    ],
    ['of a day alone', '2025-06-18 23:59', '2025-06-18', '2025-06-18', ['00–23 (24) at 23', '00–59 (60) at 59']],
  ])('offer the hours and minutes between the first and the last %s', (_, moment, first, last, wheels) => {
    expect(offered(moment, first, last)).toEqual(wheels)
  })

  it.each([['', ''], ['2025-06-18 10:00:00', '']])('offer no day without a first and a last time', (first, last) =>
    expect(wheelsOf('', boundsOf(first, last))[0]!.options).toEqual([]))

  // The chosen values bring their own separators, so joining them with nothing between gives the
  // complete time.
  it('give the time that they show', () => {
    const wheels = wheelsOf('2025-06-18 00:20:05', boundsOf('2025-06-01', '2025-06-30'))
    expect(wheels.map(({ chosen }) => chosen).join('')).toBe('2025-06-18 00:20:05')
  })
})

it.each([
  ['2025-06-17 21:10', '2025-06-17 21:30'],
  ['2025-06-18 09:45', '2025-06-18 09:30'],
  ['2025-06-18 03:00', '2025-06-18 03:00'],
])('the time %s, set outside the shift, becomes %s', (text, near) => {
  // The lower limit has 20 seconds, but the result is cut to minutes like the text.
  expect(nearest(text, boundsOf('2025-06-17 21:30:20', '2025-06-18 09:30:00'))).toBe(near)
})

/*
 * Calls the chart helpers as plain functions on small lists: the times of several lines are
 * joined, the values of a line are read along the joined times, a scale is chosen from values and
 * limits, and a curve is split at gaps. Times are strings throughout, and a point without a value
 * becomes null. The last test is the exception: it needs Vue's reactivity and has to wait for it
 * between its steps.
 */
import { describe, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { useChoices } from '../../data'
import { curveThrough, runsOf } from '../chart/curve'
import { scaleOf, tickTexts } from '../chart/scale'
import { countFinished, joinedAts, valuesAlong } from '../chart/series'
import { useHiddenLines } from '../chart/useHiddenLines'

/**
 * The value of a point is its position in the list, so a case has to name nothing but the times.
 */
const series = (...ats: string[]) => ({ name: ats.join(), points: ats.map((at, value) => ({ at, value })) })

describe('the points of several lines', () => {
  // Reversing the newest-first list would put 22:00 before 10:00 within a day, so the second case
  // passes only if the times themselves are put in order.
  it.each([
    ['complement each other', [['05-01', '05-02', '05-04'], ['05-01', '05-03']], ['05-01', '05-02', '05-03', '05-04']],
    ['run forward, even if the days come newest first but the shifts of each day don\'t',
      [['05-02 10:00', '05-02 22:00', '05-01 10:00', '05-01 22:00']], ['05-01 10:00', '05-01 22:00', '05-02 10:00', '05-02 22:00']],
    ['leave out those without a day', [['05-01', '', '05-03']], ['05-01', '05-03']],
    ['can be empty', [], []],
  ])('%s', (_, lines, joined) => {
    expect(joinedAts(lines.map(ats => series(...ats)))).toEqual(joined)
  })

  // 'b' has no point and 'c' has one without a value; both give null. A check for falsy values
  // would also turn the 0 of 'a' into a gap.
  it('are missing where a line has none, and 0 where its value is 0', () => {
    expect(
      valuesAlong(['a', 'b', 'c'], {
        name: '',
        points: [
          { at: 'a', value: 0 },
          { at: 'c', value: undefined },
        ],
      }),
    ).toEqual([0, null, null])
  })
})

describe('the scale', () => {
  // Six ticks mean five equal steps. For 23.4 a step of 5 is enough and ends at 25, while 30 is
  // reached exactly by steps of 6. For counts up to 4, steps of 0.8 would do but give fractions,
  // so the step is 1.
  it.each([
    ['ends at a round number above the highest value', [3, 23.4], {}, '0 5 10 15 20 25'],
    ['leaves no room above a round value', [30], {}, '0 6 12 18 24 30'],
    ['exists without any value', [null], {}, '0 1 2 3 4 5'],
    ['exists if all values are 0', [0, 0], {}, '0 1 2 3 4 5'],
    ['has no fractions for counts', [4, 2], {}, '0 1 2 3 4 5'],
    ['goes below 0', [-4, 6], {}, '-4 -2 0 2 4 6'],
    ['keeps given limits', [88, 97], { min: 80, max: 100 }, '80 84 88 92 96 100'],
    ['separates small steps', [0.07], {}, '0 0.015 0.03 0.045 0.06 0.075'],
  ])('%s', (_, values, given, ticks) => {
    expect(tickTexts(scaleOf(values, given)).join(' ')).toBe(ticks)
  })

  // With 'lowest' the scale needn't contain 0. Under a given end the steps count downwards: 100 −
  // 5 × 1.5 = 92.5 lies below 93.4, whereas steps of 1 would begin at 95 and lose the lowest
  // value.
  it.each([
    ['just under the lowest of several lines', [931, 1012], {}, '920 940 960 980 1000 1020'],
    ['at 0 if all values are equal', [30, 30], {}, '0 6 12 18 24 30'],
    ['at the given limit', [931, 1012], { min: 0 }, '0 250 500 750 1000 1250'],
    ['some round steps below a given end', [93.4, 97], { max: 100 }, '92.5 94 95.5 97 98.5 100'],
  ])('of lines begins %s', (_, values, given, ticks) => {
    expect(tickTexts(scaleOf(values, given, 'lowest')).join(' ')).toBe(ticks)
  })
})

describe('a curve', () => {
  it('ends at a gap', () => {
    // A point stands in the middle of its place, at index + 0.5, so the value after the gap keeps
    // its own place at 3.5 instead of moving up. A 0 is a point, not a gap.
    expect(runsOf([1, 2, null, 0], value => value)).toEqual([[[0.5, 1], [1.5, 2]], [[3.5, 0]]])
  })

  it('never goes beyond its points', () => {
    // A steep fall between two level parts is where a smoothed curve tends to swing beyond its
    // points. The heights are read as the numbers after the commas, so this relies on a path
    // written in pairs of x,y.
    const path = curveThrough([[0, 100], [1, 100], [2, 0], [3, 0]])
    const heights = [...path.matchAll(/,(-?[\d.]+)/g)].map(([, height]) => Number(height))
    expect(Math.min(...heights)).toBe(0)
    expect(Math.max(...heights)).toBe(100)
  })
})

describe('the running period', () => {
  // Hours and shifts are written in the same form, and countFinished gets nothing but the list and
  // the current time, so the list itself has to tell which of them it holds.
  const hours = ['2025-06-30 22:00', '2025-06-30 23:00', '2025-07-01 00:00']
  const shifts = ['2025-06-30 10:00', '2025-06-30 22:00']
  const days = ['2025-06-29', '2025-06-30']
  const months = ['2025-05', '2025-06']
  it.each([
    ['hour ends with the hour', hours, '2025-07-01T00:59', '2025-07-01T01:00'],
    ['shift ends at 10:00', shifts, '2025-07-01T09:59', '2025-07-01T10:00'],
    ['day ends at 10:00 of the next one', days, '2025-07-01T09:59', '2025-07-01T10:00'],
    ['month ends at 10:00 of the first day of the next one', months, '2025-07-01T09:59', '2025-07-01T10:00'],
  ])('%s', (_, ats, before, after) => {
    // The end belongs to the finished side: a minute before it the last period still runs, at the
    // exact minute it counts. Dates written without a zone are read as local time, so the result
    // doesn't depend on where the test runs.
    expect(countFinished(ats, new Date(before))).toBe(ats.length - 1)
    expect(countFinished(ats, new Date(after))).toBe(ats.length)
  })
})

it('a hidden line stays hidden until its machine is chosen again', async () => {
  const machines = useChoices(() => ['1', '2', '3'].map(value => ({ value, label: value })), { most: 3 })
  const hidden = useHiddenLines(() => machines.selected)
  hidden.value = ['1', '2']
  for (const machine of ['2', '2', '3']) {
    machines.pick(machine)
    // Without this wait the two picks of '2' could cancel each other out before a watcher sees the
    // machine leave. '1' isn't picked, so it stays hidden.
    await nextTick()
  }
  expect(hidden.value).toEqual(['1'])
})

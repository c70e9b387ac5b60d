/*
 * Checks how `calendar` lists shifts and days backwards from a given time, and which of them count
 * as running or finished. Each case passes its own time, so the results don't depend on the clock.
 * The times have no zone and are therefore read as local time.
 */
import { describe, expect, it } from 'vitest'
import { calendar, getCurrentShift, getLastFinishedShift } from '../calendar'

/**
 * Twelve hours from 10:00 give two shifts a day, and the second one ends at 10:00 on the next day.
 */
const halfDays = { start: '10:00', hours: 12, days: 30 } as const
const productionDays = { start: '09:30', hours: 24, days: 30 } as const
const wholeDays = { start: '00:00', hours: 24, days: 30 } as const

/**
 * Returns the length of the list and the fields of its newest entry, in the order of the table
 * columns after the time.
 */
const first = (now: string, rhythm: Parameters<typeof calendar>[1]) => {
  const entries = calendar(new Date(now), rhythm)
  const [entry] = entries
  return [entries.length, entry?.planStartTime, entry?.shiftCodeName, entry?.planStartTimeX, entry?.planEndTimeX]
}

describe('the calendar', () => {
  // The length shows which of today's shifts have begun. Thirty days have 60 shifts: at 09:59 both
  // of today's are still to come, which leaves 58, at 10:00 one is, which leaves 59, and from
  // 22:00 the list is full.
  it.each([
    ['2024-05-03T09:59', 58, '2024-05-02', '晚班', '2024-05-02 22:00:00', '2024-05-03 10:00:00'],
    ['2024-05-03T10:00', 59, '2024-05-03', '早班', '2024-05-03 10:00:00', '2024-05-03 22:00:00'],
    ['2024-05-03T21:59', 59, '2024-05-03', '早班', '2024-05-03 10:00:00', '2024-05-03 22:00:00'],
    ['2024-05-03T22:00', 60, '2024-05-03', '晚班', '2024-05-03 22:00:00', '2024-05-04 10:00:00'],
    ['2024-05-03T00:05', 58, '2024-05-02', '晚班', '2024-05-02 22:00:00', '2024-05-03 10:00:00'],
  ])('at %s begins its two-shift list with the running shift', (now, ...expected) => {
    expect(first(now, halfDays)).toEqual(expected)
  })

  // Unlike the two-shift list, this one has 30 entries both before and after the day begins at
  // 09:30.
  it.each([
    ['2024-05-03T09:29:59', 30, '2024-05-02', '', '2024-05-02 09:30:00', '2024-05-03 09:30:00'],
    ['2024-05-03T09:30:00', 30, '2024-05-03', '', '2024-05-03 09:30:00', '2024-05-04 09:30:00'],
    ['2024-05-03T00:05:00', 30, '2024-05-02', '', '2024-05-02 09:30:00', '2024-05-03 09:30:00'],
  ])('at %s begins its production days with the running one', (now, ...expected) => {
    expect(first(now, productionDays)).toEqual(expected)
  })

  it.each([
    ['2024-03-01T12:00', halfDays, '2024-02-29 22:00:00', '2024-03-01 10:00:00'],
    ['2023-03-01T12:00', halfDays, '2023-02-28 22:00:00', '2023-03-01 10:00:00'],
    ['2025-01-01T12:00', halfDays, '2024-12-31 22:00:00', '2025-01-01 10:00:00'],
    ['2024-03-01T00:00', wholeDays, '2024-02-29 00:00:00', '2024-03-01 00:00:00'],
  ])('from %s goes back over the end of a month or year', (now, rhythm, start, end) => {
    // Entry 1 is the one before the running entry. At noon on 1 March 2024 that is the night shift
    // from 29 February, a leap day.
    expect(calendar(new Date(now), rhythm)[1]).toMatchObject({ planStartTimeX: start, planEndTimeX: end })
  })

  it('has as many days as requested', () => {
    expect(calendar(new Date('2024-03-01T08:00'), { ...wholeDays, days: 3 }).map(day => day.planStartTime))
      .toEqual(['2024-03-01', '2024-02-29', '2024-02-28'])
    expect(calendar(new Date('2024-03-01T08:00'), { ...wholeDays, days: 0 })).toEqual([])
  })

  // A shift includes its start, but at the very minute of its end it isn't finished yet. At 10:00
  // the morning shift already runs, while the last finished one is still yesterday's morning
  // shift; the night shift follows at 10:01.
  it.each([
    ['2024-05-03T10:00', '2024-05-03 10:00:00', '2024-05-02 10:00:00'],
    ['2024-05-03T10:01', '2024-05-03 10:00:00', '2024-05-02 22:00:00'],
    ['2024-05-03T00:05', '2024-05-02 22:00:00', '2024-05-02 10:00:00'],
  ])('knows at %s which shift runs and which has ended', (time, running, finished) => {
    const now = new Date(time)
    const shifts = calendar(now, halfDays)
    expect([getCurrentShift(shifts, now), getLastFinishedShift(shifts, now)].map(shift => shift?.planStartTimeX)).toEqual([
      running,
      finished,
    ])
    expect(getCurrentShift([], now)).toBeUndefined()
  })
})

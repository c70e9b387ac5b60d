/*
 * Checks that production figures add up the same way however they are split: output by shift, day
 * and month, power by shift and month, broken ends by frame, side and partition. A test reads a
 * total and its parts from different fields or endpoints of one world and compares the sums. The
 * test of broken ends also advances the clock, so its calls depend on their order.
 */
import { expect, it } from 'vitest'
import { HOUR } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const start = '2025-06-18 14:20:00'
/**
 * A null counts as 0, which lets a figure that doesn't exist yet take part in a sum.
 */
const total = <Row>(rows: Row[], valueOf: (row: Row) => number | null) => rows.reduce((sum, row) => sum + (valueOf(row) ?? 0), 0)

interface DayOutput { whiteOutput: number; nightOutput: number | null; dayOutput: number }

it.each(['WP_Spinning', 'WP_Winding', 'WP_Combing'])('counts the same output of %s by shift, day and month', async wpProcessName => {
  const { processOutputs, details } = await phoneOf(createWorld({ start }), 'yzbz')
    .get<{ processOutputs: { processName: string; output: number }[]; details: DayOutput[] }>('mesmultidata/output/YZBZ/month/get', { yearMonth: '2025-06', wpProcessName })
  // One row per day from 1 to 18 June, the running day included.
  expect(details).toHaveLength(18)
  // Zero digits of precision allow a difference below 0.5, which leaves room for rounded parts.
  for (const day of details) expect(day.whiteOutput + (day.nightOutput ?? 0)).toBeCloseTo(day.dayOutput, 0)
  expect(total(details, day => day.dayOutput)).toBeCloseTo(processOutputs.find(({ processName }) => processName === wpProcessName)!.output, 0)
})

it('counts the same power by shift and month', async () => {
  const { get } = phoneOf(createWorld({ start }), 'yzbz')
  const months = await get('mesmultidata/worktable/YZBZ/shiftPowerStatistics', { yearMonth: '2025-05' })
  for (const [processType, field] of [[2, 'wpSpinningCount'], [11, 'wpOtherCount'], [0, 'wpPackage']] as const) {
    const shifts = await get<{ power: number }[]>('mesmultidata/worktable/YZBZ/shiftPowerDetailList', { yearMonth: '2025-05', processType })
    // May has 31 days with two shifts each.
    expect(shifts).toHaveLength(62)
    expect(total(shifts, ({ power }) => power)).toBeCloseTo(months[field], 0)
  }
})

it('knows no more broken ends an hour in the first second of a shift than later', async () => {
  // The clock stands exactly at the start of the shift, where an hourly rate would explode if it
  // were divided by almost no elapsed time.
  const { get } = phoneOf(createWorld({ start: '2025-06-18 10:00:00' }), 'xszz')
  const { thousandBrokenNum } = await get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 10:00:00' })
  expect(thousandBrokenNum).toBeLessThan(50)
})

it('counts broken ends by frame, side and partition, and only ever more of them', async () => {
  const world = createWorld({ start })
  const { get } = phoneOf(world, 'xszz')
  const ask = () => get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 10:00:00' })

  const stat = await ask()
  const frames: Record<string, number>[] = stat.backwardStatDetails
  expect(total(frames, frame => frame.leftBreakCount! + frame.rightBreakCount!)).toBe(stat.totalBreakCount)
  expect(total(stat.partitionBreakCountList as { totalBreakCount: number }[], partition => partition.totalBreakCount)).toBe(stat.totalBreakCount)
  expect(stat.breakCount - stat.jointCount).toBe(stat.totalBreakCount)

  world.clock.advance(HOUR)
  const later = await ask()
  // Frames are matched by position, so both replies must list them in the same order.
  frames.forEach((frame, place) => expect(later.backwardStatDetails[place].breakCount).toBeGreaterThanOrEqual(frame.breakCount!))
  // It is now 15:20 on 19 June, long after the shift ended at 22:00, so another hour may not
  // change its figures.
  world.clock.advance(24 * HOUR)
  const finished = await ask()
  world.clock.advance(HOUR)
  expect(await ask()).toEqual(finished)

  // The night shift that starts at 22:00 belongs to the work date of its start. By now it has
  // ended as well, so both halves of 18 June are final.
  const night = await get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 22:00:00' })
  const days = await get<{ workDate: string; breakNum: number }[]>('mesmultidata/worktable/XSZZ/break/detail', { yearMonth: '2025-06' })
  expect(days.find(({ workDate }) => workDate === '2025-06-18')!.breakNum).toBe(finished.breakCount + night.breakCount)
})

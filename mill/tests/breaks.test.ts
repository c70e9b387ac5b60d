/*
 * Checks the broken-end figures of a shift as the simulated mill reports them to a phone: their
 * breakdowns must add up, they may only grow while the shift runs, and they must stay fixed once
 * it is over. Each test builds its own world from a fixed start, which puts the shift from 10:00
 * at its beginning, in its middle or near its end. After that, only advancing the world's clock
 * moves time, so two replies can be compared exactly.
 */
import { expect, it } from 'vitest'
import { HOUR, MINUTE } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

const start = '2025-06-18 14:20:00'
/**
 * Only null and undefined count as zero. A NaN, such as from a frame without one of its side
 * counts, gets through and makes the comparison fail.
 */
const total = <Row>(rows: Row[], valueOf: (row: Row) => number | null) => rows.reduce((sum, row) => sum + (valueOf(row) ?? 0), 0)

it('the rate of broken ends in the first second of a shift is not higher than later', async () => {
  // The world starts at the very moment the shift does, so no time has passed yet; a rate divided
  // by the elapsed time would show here as a huge or non-finite number.
  const { get } = phoneOf(createWorld({ start: '2025-06-18 10:00:00' }), 'xszz')
  const { thousandBrokenNum } = await get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 10:00:00' })
  expect(thousandBrokenNum).toBeLessThan(50)
})

it('broken ends are counted by frame, side and zone, and their number never falls during a shift', async () => {
  const world = createWorld({ start })
  const { get } = phoneOf(world, 'xszz')
  const ask = () => get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 10:00:00' })

  const stat = await ask()
  const frames: Record<string, number>[] = stat.backwardStatDetails
  expect(total(frames, frame => frame.leftBreakCount! + frame.rightBreakCount!)).toBe(stat.totalBreakCount)
  expect(total(stat.partitionBreakCountList as { totalBreakCount: number }[], partition => partition.totalBreakCount)).toBe(
    stat.totalBreakCount,
  )
  // Joints are part of breakCount but not of totalBreakCount, which the frames and partitions add
  // up to.
  expect(stat.breakCount - stat.jointCount).toBe(stat.totalBreakCount)

  world.clock.advance(HOUR)
  const later = await ask()
  // Frames are paired by their place in the list, so both replies must keep the same order.
  frames.forEach((frame, place) => expect(later.backwardStatDetails[place].breakCount).toBeGreaterThanOrEqual(frame.breakCount!))
  // From 15:20 this leads to 15:20 on the next day, long after the shift, so another hour must
  // change nothing at all.
  world.clock.advance(24 * HOUR)
  const finished = await ask()
  world.clock.advance(HOUR)
  expect(await ask()).toEqual(finished)

  const night = await get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 22:00:00' })
  const days = await get<{ workDate: string, breakNum: number }[]>('mesmultidata/worktable/XSZZ/break/detail', { yearMonth: '2025-06' })
  // A day covers the shifts from 10:00 and from 22:00, and its number includes the joints.
  expect(days.find(({ workDate }) => workDate === '2025-06-18')!.breakNum).toBe(finished.breakCount + night.breakCount)
})

it('the broken ends of a shift are all known at its end', async () => {
  const world = createWorld({ start: '2025-06-18 21:20:00' })
  const { get } = phoneOf(world, 'xszz')
  const ask = () => get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: '2025-06-18 10:00:00' })
  // 21:20 plus 40 minutes is exactly 22:00, the end of the shift.
  world.clock.advance(40 * MINUTE)
  const atEnd = await ask()
  world.clock.advance(HOUR)
  expect(await ask()).toEqual(atEnd)
})

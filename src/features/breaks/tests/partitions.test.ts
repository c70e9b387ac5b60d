/*
 * Checks that the zone chosen by tapping a tile filters rows only while that tile exists. The load
 * is replaced by hand to play the part of later responses.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, shallowReactive } from 'vue'
import type { Load } from '@/kit'
import type { BreakStat } from '../api'
import { usePartitions } from '../parts/usePartitions'

// Only `useOpenPage` is replaced; the rest of the module stays real.
vi.mock('@/core/pages/stack', async original => ({ ...await original<object>(), useOpenPage: () => ({}) }))

const stat = (...counts: number[]): BreakStat => ({
  totalBreakCount: 9,
  partitionBreakCountList: counts.map((totalBreakCount, place) => ({
    partitionId: String(place + 1),
    partition: `${place + 1}区`,
    totalBreakCount,
  })),
})

it('a table is never filtered by a zone whose tile is gone', () => {
  const load = shallowReactive({
    data: stat(4, 5),
    state: 'ready',
    error: null,
    busy: false,
    reload: async () => {},
  }) as Load<BreakStat> & { data: BreakStat }
  const { tiles, holds } = effectScope().run(() => usePartitions(load))!
  tiles.value[1]!.tap!()
  expect(holds({ machineNum: '41', partitionId: '2' })).toBe(true)
  // `shallowReactive` tracks only its own keys, so the counts must arrive as a new `data` object.
  // A count of 0 removes the tile of zone 2, and its filter with it.
  load.data = stat(4, 0)
  expect([tiles.value.length, holds({ machineNum: '1', partitionId: '1' }), holds({ machineNum: '41', partitionId: '2' })]).toEqual([
    1,
    true,
    false,
  ])
  load.data = stat(0, 0)
  expect([tiles.value.length, holds({ machineNum: '41', partitionId: '2' })]).toEqual([0, true])
})

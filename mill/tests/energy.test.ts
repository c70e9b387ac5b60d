import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const start = '2025-06-18 14:20:00'
const total = <Row>(rows: Row[], valueOf: (row: Row) => number | null) => rows.reduce((sum, row) => sum + (valueOf(row) ?? 0), 0)

it('counts the same power by shift and month', async () => {
  const { get } = phoneOf(createWorld({ start }), 'yzbz')
  const months = await get('mesmultidata/worktable/YZBZ/shiftPowerStatistics', { yearMonth: '2025-05' })
  for (const [processType, field] of [[2, 'wpSpinningCount'], [11, 'wpOtherCount'], [0, 'wpPackage']] as const) {
    const shifts = await get<{ power: number }[]>('mesmultidata/worktable/YZBZ/shiftPowerDetailList', { yearMonth: '2025-05', processType })
    expect(shifts).toHaveLength(62)
    expect(total(shifts, ({ power }) => power)).toBeCloseTo(months[field], 0)
  }
})

/*
 * Checks how `getExtra` nets the rewards of a month against its deductions, with `apiGet` replaced
 * by a stub that answers from `entries`.
 */
import { expect, it, vi } from 'vitest'
import { getExtra } from '../api'

/**
 * Hoisted, since `vi.mock` runs before the imports and its factory needs this array.
 */
const entries = vi.hoisted((): unknown[][] => [[], []])
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  // The real `read` still parses the entries, so '30元' counts as 30.
  apiGet: async ({ params }: { params: { type: 0 | 1 } }, read: (reply: unknown) => unknown) => read(entries[params.type]),
}))

it.each([
  ['a reward that was taken back', [{ reward: 50 }, { reward: -20 }], [], 30],
  ['a shift with both, which is in both lists', [{ reward: 50, punishment: 20 }], [{ reward: 50, punishment: 20 }], 30],
  ['a deduction with a minus sign', [], [{ punishment: -50 }, { punishment: '30元' }], -80],
  ['a reward that isn\'t known yet', [{ reward: '待核算' }, { reward: 50 }], [], 50],
])('the rewards minus the deductions of a month are right with %s', async (_, rewards, deductions, sum) => {
  entries.splice(0, 2, rewards, deductions)
  expect(await getExtra({ by: 'shift', yearMonth: '2025-06' })).toBe(sum)
})

/*
 * Checks which mills a user may choose from, depending on the roles and on whether the page is
 * about the whole park. Both choices are opened on one page, loaded from a mocked back end and
 * compared by their entries and request parameters.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { Reader } from '@/core'
import { useMill } from '../useMill'
import { inPage, settled } from './inPage'

const user = vi.hoisted(() => ({ roleCodes: [] as string[] }))

vi.mock('@/platform', async () => (await import('./inPage')).platform)
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/requests/readers'),
  onSessionEnd: () => {},
  useOpenPage: () => ({}),
  useSystemStore: () => ({ ...user, currentRole: user.roleCodes[0], sessionInfo: { userId: 'u1', parkCode: 'P', factoryCode: 'A' } }),
  // The list of the park has a mill C that the other list lacks, so the result shows which one was
  // used.
  apiGet: async (request: string, read: Reader<unknown>) => read(request.includes('getParkAndFactoryList')
    ? ['A', 'B', 'C'].map(code => ({ code, name: code }))
    : ['A', 'B'].map(code => ({ factoryCode: code, factoryName: code, type: 'Mill' }))),
}))

// The last two users share their second role. Only the first, which is the current one, makes the
// difference.
it.each([
  [['YQZ_USER'], 'A B C', 'A B C'],
  [['SYZG_USER'], 'A B', 'A B C'],
  [['PKKXG_USER', 'PKGDZ_USER'], '', 'A B C'],
  [['XSDCG_USER', 'PKGDZ_USER'], '', ''],
])('a user with the roles %j chooses among the mills "%s", and on pages about the whole park among "%s"', async (roles, usually, ofPark) => {
  // A new store keeps the mills of the previous user out of this case.
  setActivePinia(createPinia())
  user.roleCodes = roles
  const choices = inPage(() => [useMill(), useMill({ ofPark: true })])[0]
  await settled()
  expect(choices.map(({ entries }) => entries.map(({ value }) => value).join(' '))).toEqual([usually, ofPark])
  // With a choice, the user's own mill A is preselected. Without one, no factoryCode is sent.
  expect(choices.map(({ params }) => params)).toEqual([usually, ofPark].map(mills => mills ? { factoryCode: 'A' } : {}))
})

/*
 * Checks the three-way merge of `useMerge`: values as seen, as wanted by the user and as present
 * now. A merge either returns the combined values or throws, and the table treats the error
 * message as a result too.
 */
import { expect, it, vi } from 'vitest'
import { useMerge } from '../useMerge'

// Returns only the described values, so a contradiction yields exactly 'track 3'.
vi.mock('@/texts', () => ({ t: (_: string, { values }: { values: string }) => values }))
vi.mock('../../media/attachments/localItem', () => ({}))

type Values = Record<string, string>

it.each<[string, Values, Values, Values, Values | string]>([
  ['the changes of both', { start: '12:00', track: '1' }, { start: '12:00', track: '2' }, { start: '11:00', track: '1' }, { start: '11:00', track: '2' }],
  ['a value that both changed in the same way', { track: '1' }, { track: '2' }, { track: '2' }, { track: '2' }],
  ['people added by both', { ann: 'x' }, { ann: 'x', bob: 'x' }, { ann: 'x', cem: 'x' }, { ann: 'x', bob: 'x', cem: 'x' }],
  ['a removal beside an addition', { ann: 'x', bob: 'x' }, { ann: 'x' }, { ann: 'x', bob: 'x', cem: 'x' }, { ann: 'x', cem: 'x' }],
  ['nothing if both changed a value differently', { track: '1' }, { track: '2' }, { track: '3' }, 'track 3'],
])('a merge keeps %s', (_, seen, wanted, present, expected) => {
  const { merge } = useMerge(seen)
  const describe = (field: string, value?: string) => `${field} ${value}`
  const result = (() => {
    try {
      // A removed `bob` is merged as a key with the value undefined, which the trip through JSON
      // drops.
      return JSON.parse(JSON.stringify(merge({ wanted, present, describe })))
    } catch (error) {
      return (error as Error).message
    }
  })()
  expect(result).toEqual(expected)
})

it('a contradiction is shown once, and sending again replaces the value', () => {
  const { merge } = useMerge({ track: '1' })
  const versions = { wanted: { track: '2' }, present: { track: '3' }, describe: () => '' }
  expect(() => merge(versions)).toThrow()
  // The throw has set the seen track to '3', which equals the present one, so '2' now counts as
  // the user's change alone.
  expect(merge(versions)).toEqual({ track: '2' })
})

/*
 * Swaps the list behind a selection and checks which ticks survive: a row missing from a non-empty
 * list loses its tick for good, while an empty list only hides the ticks until rows arrive.
 */
import { nextTick, shallowRef } from 'vue'
import { expect, it } from 'vitest'
import { useSelection } from '../useSelection'

it('a tick lasts while its row is in the list, and doesn\'t return with the row', async () => {
  const listOf = (...ids: string[]) => ids.map(id => ({ id }))
  const rows = shallowRef(listOf('1', '2'))
  const selection = useSelection(() => rows.value, { rowKey: 'id', most: Infinity })
  const show = async (...ids: string[]) => {
    // These are new objects, so only their ids can link them to the ticked rows.
    rows.value = listOf(...ids)
    await nextTick()
    return selection.rows.map(({ id }) => id)
  }
  for (const row of rows.value) selection.toggle(row)
  expect(await show('0', '1', '2')).toEqual(['1', '2'])
  expect(await show('2', '3')).toEqual(['2'])
  expect(await show('1', '2', '3')).toEqual(['2'])
  expect(await show(), 'the rows of the next shift are loading').toEqual([])
  expect(await show('2', '4')).toEqual(['2'])
})

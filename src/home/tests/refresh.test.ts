/*
 * Tests how refresh events are merged into loads, with promises that the test resolves by hand.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { triggerRefresh, useHomeRefreshEvent } from '../cards/refresh'

/**
 * A zero timeout fires after the waiting promise callbacks, including Vue's scheduled watchers.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

test('a card loads once for several changes, once more for changes during loading, and never after it was removed', async () => {
  const answers: (() => void)[] = []
  const load = vi.fn(() => new Promise<void>(resolve => { answers.push(resolve) }))
  const card = effectScope()
  card.run(() => useHomeRefreshEvent('repair', load))
  const change = () => {
    triggerRefresh('repair')
    triggerRefresh()
    return settled()
  }
  await change()
  expect(load).toHaveBeenCalledTimes(1)
  // The first load is still open, so these two triggers wait and together cause one more load
  // after it ends.
  await change()
  expect(load).toHaveBeenCalledTimes(1)
  answers[0]!()
  await settled()
  expect(load).toHaveBeenCalledTimes(2)
  answers[1]!()
  await settled()
  card.stop()
  triggerRefresh('repair')
  expect(load).toHaveBeenCalledTimes(2)
})

import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { triggerRefresh, useHomeRefreshEvent } from '../cards/refresh'

const settled = () => new Promise(resolve => setTimeout(resolve))

test('a card loads once more for all that changed while it loaded, and never after it has gone', async () => {
  const answers: (() => void)[] = []
  const load = vi.fn(() => new Promise<void>(resolve => { answers.push(resolve) }))
  const card = effectScope()
  card.run(() => useHomeRefreshEvent('task', load))
  for (let change = 0; change < 3; change++) triggerRefresh('task')
  expect(load).toHaveBeenCalledTimes(1)
  answers[0]!()
  await settled()
  expect(load).toHaveBeenCalledTimes(2)
  answers[1]!()
  await settled()
  card.stop()
  triggerRefresh('task')
  expect(load).toHaveBeenCalledTimes(2)
})

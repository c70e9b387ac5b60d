import { expect, it } from 'vitest'
import { createFormDelivery } from '../formDelivery'
import type { SendLog } from '../sendLog'
import { agreesWith, keysOf } from '../sentRecords'

it('a record in a list without its text belongs to the latest attempt, not to one before the text was changed', async () => {
  const attempts = ['smoke', 'fire'].map(text => ({ what: { text }, form: text, equalBefore: [1] }))
  const log = { sent: attempts, text: () => 'fire' } as unknown as SendLog
  const delivery = createFormDelivery({
    send: async () => {},
    findEqual: async (sent: { text: string }) => keysOf([{ id: 2 }, { id: 1 }].filter(agreesWith(sent))),
  }, () => log)
  expect(await delivery.findArrived()).toBe(attempts[1])
  expect(await delivery.findEarlierArrival()).toBe(attempts[1])
})

/*
 * Checks how a form's delivery assigns records at the back end to the attempts in its log. The log
 * is a stub with a list of attempts, and the lookups are faked, so no request is sent.
 */
import { expect, it, vi } from 'vitest'
import { createFormDelivery } from '../formDelivery'
import type { SendLog } from '../sendLog'
import { agreesWith, keysOf } from '../sentRecords'

const confirm = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/core', async importActual => ({ ...await importActual<object>(), confirm }))

it('a record in a list without its text belongs to the latest attempt, not to one before the text was changed', async () => {
  const attempts = ['smoke', 'fire'].map(text => ({ what: { text }, form: text, equalBefore: [1] }))
  const log = { sent: attempts, text: () => 'fire' } as unknown as SendLog
  const delivery = createFormDelivery({
    send: async () => {},
    // Neither record has a text, so both agree with 'smoke' as well as with 'fire'. Record 1 is in
    // equalBefore, which leaves record 2, and the current text 'fire' settles it for the second
    // attempt.
    findEqual: async (sent: { text: string }) => keysOf([{ id: 2 }, { id: 1 }].filter(agreesWith(sent))),
  }, () => log)
  expect(await delivery.findArrived()).toBe(attempts[1])
  expect(await delivery.findEarlierArrival()).toBe(attempts[1])
})

it('the user gets a single question if the back end can\'t tell whether any of several attempts has arrived', async () => {
  const log = { sent: [{ what: 1 }, { what: 2 }, { what: 3 }] } as unknown as SendLog
  const arrived = async () => { throw new Error('The back end lists a record without its files') }
  expect(await createFormDelivery({ send: async () => {}, arrived }, () => log).findEarlierArrival()).toBeUndefined()
  expect(confirm).toHaveBeenCalledOnce()
})

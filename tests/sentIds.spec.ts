/*
 * Has the mill retype its replies, fills and sends a form on a phone, and checks that the listed
 * ids leave as JSON numbers. The change is switched on before the sign-in, so that the first
 * replies have it too. Forms are found by name, so a renamed form fails here.
 */
import { retype } from '@mill/generalForms'
import { expect, test } from './fixture'
import { readForms } from './forms'

/** Forms with the ids that they send back as the back end has written them, as numbers or as texts. */
const idsIn: Record<string, string[]> = {
  'rawCotton: order of cotton': ['employeeId', 'departmentId'],
  'roomRepairs: mended room': ['repairId'],
  'roomRequests: check-out': ['checkinId', 'fileId'],
  'roomRequests: room change': ['checkInId'],
  'rovingChange: correction of a change': ['taskId'],
}

const forms = new Map((await readForms()).map(({ name, form }) => [name, form]))

for (const [name, ids] of Object.entries(idsIn))
  test(`${name} sends ids that came as numbers back as numbers`, async ({ world, signIn }) => {
    const { user, at, fill, send, path } = forms.get(name)!
    const address = typeof at === 'string' ? at : await at(world)
    world.switches.change(retype)
    const phone = await signIn(user, { at: address })
    await fill?.(phone)
    // The wait starts before the sending, since a quick request would otherwise be missed.
    const [request] = await Promise.all([
      phone.waitForRequest(asked => asked.method() !== 'GET' && new RegExp(path).test(asked.url())),
      send(phone),
    ])
    const sent = request.postDataJSON() as Record<string, unknown>
    // A missing id fails too, since its type is "undefined".
    expect(ids.filter(id => typeof sent[id] !== 'number')).toEqual([])
  })

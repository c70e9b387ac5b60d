import type { Page } from '@playwright/test'
import { replyChanges, type ReplyChange } from '../mill/changes'
import { addOtherFields, noteFields, retype } from '../mill/generalForms'
import { generalForms, inForms, singlyForSending } from '../mill/otherForms'
import { createWorld } from '../mill/world'
import { expect, test } from './fixture'
import { readForms, type FormSample } from './forms'
import { openMill, openPhone } from './phone'

/**
 * Fills in and sends every form while the mill writes each reply in the first of its other forms, the second, and so on
 * (from 0 to about 10), or changes it:
 *
 *     CHANGED=0 npx playwright test tests/changedForms.spec.ts
 *     CHANGED=missing npx playwright test tests/changedForms.spec.ts
 */
const chosen = process.env.CHANGED
test.skip(!chosen, 'CHANGED names no change of the replies')
const changed = replyChanges[chosen as keyof typeof replyChanges] as ReplyChange | undefined
  ?? inForms(singlyForSending, Number(chosen))

/** These changes remove content, so that some forms send less than before, and others can't be filled in. */
const removesContent = chosen === 'missing' || chosen === 'withoutLists'

/** Without its start time a roving change looks as if it could still be started. */
const mayBeRefused = ['rovingChange: start of a change']

const writer = generalForms[Number(chosen)]

/** These forms send a shift back as it came, but the mill reads only its own forms of times, days and names. */
const returnsShift = [
  'forum: offer of a shift', 'shiftManagement: a shift given', 'shiftManagement: a shift taken', 'shiftManagement: a team\'s shift taken',
]

for (const { name, form } of await readForms())
  test(`${name} arrives complete`, async ({ browser }) => {
    test.skip(!!writer && writer !== retype && returnsShift.includes(name))
    async function fillAndSend(change: ReplyChange) {
      const world = createWorld({ start: '2025-06-18 14:20:00' })
      const mill = await openMill(world)
      const at = typeof form.at === 'string' ? form.at : await form.at(world)
      world.switches.change(change)
      const phone = await openPhone(browser, mill, { user: form.user, at })
      phone.setDefaultTimeout(8000)
      const sent = recordSent(phone, form)
      const before = await form.held(world)
      try {
        await form.fill?.(phone)
        await form.send(phone)
        await expect.poll(async () => form.held(world), { timeout: 5000 }).not.toBe(before)
      } catch (error) {
        if (change === noteFields || !removesContent) throw error
      }
      await phone.context().close()
      mill.stop()
      return { sent, faults: world.faults, isAccepted: await form.held(world) !== before }
    }

    const own = await fillAndSend(noteFields)
    const other = await fillAndSend(changed)
    expect(other.faults).toEqual([])
    if (!removesContent) expect(other).toEqual(own)
    else if (!other.isAccepted && !mayBeRefused.includes(name)) expect(other.sent, 'what the mill has refused').toEqual([])
  })

/**
 * Collects the requests that send the form. Seconds and the random ids of uploaded files are left out, since they differ
 * between two runs. The text "7" counts as the number 7, and a time with a fraction as one without, since ids, codes and
 * times go back as the mill has sent them. So do further fields without values, which don't count if they were added.
 */
function recordSent(phone: Page, { path }: FormSample) {
  const sent: unknown[] = []
  phone.on('request', request => {
    const { pathname, search } = new URL(request.url())
    if (request.method() === 'GET' || !(typeof path === 'string' ? pathname.includes(path) : path.test(pathname))) return
    const body = (request.postData() ?? 'null')
      .replace(/(\d\d:\d\d):\d\d(\.\d+)?/g, '$1')
      .replace(/[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/g, 'file')
      .replace(/(\\?)"(0|[1-9]\d*)\1"(?!:)/g, '$2')
    const withoutNulls = (_: string, value: unknown) => value ?? undefined
    sent.push({
      to: `${request.method()} ${pathname}${search}`,
      body: JSON.parse(body, writer === addOtherFields ? withoutNulls : undefined) as unknown,
    })
  })
  return sent
}

/*
 * Checks when a half-filled form comes back by itself, when it is only offered, and when it is
 * gone. `openForm` and `openPage` build a form and its page in scopes of their own; stopping a
 * scope stands for leaving the page. Both find earlier input through `phone.kept`, the replaced
 * storage, which outlives them within a test. `phone` also holds the user, the count of touches
 * and the switches for a full storage and a lost connection. The order matters: a session that
 * ends before the page closes keeps the form open for its user.
 */
import { ref, shallowReactive, watch } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Choice } from '../../data'
import { inPage, settled } from '../../data/tests/inPage'
import { tellOfAwaitedForms, useReopened } from '../returnToForm'
import { useDraft } from '../useDraft'

const phone = vi.hoisted(() => ({ touches: 0, user: 'u1' as string | null, kept: new Map<string, unknown>(), isFull: false, isOnline: true }))
const page = vi.hoisted(() => ({ page: {}, query: {} }))
const askUser = vi.hoisted(() => vi.fn(async () => true))

vi.mock('@/core', async original => ({
  ...await original<object>(),
  toAddress: () => 'report',
  useOpenPage: () => page,
  useSystemStore: () => ({
    // A getter, so that a test can end or change the session by setting `phone.user` after the
    // form has opened.
    get sessionInfo() { return phone.user && { userId: phone.user } },
    reloadSessionInfo: () => phone.isOnline ? Promise.resolve() : Promise.reject(new Error('no response')),
  }),
}))
vi.mock('@/platform', async original => {
  const under = (prefix: string) => [...phone.kept.keys()].filter(key => key.startsWith(prefix)).sort()
  return {
    ...await original<object>(),
    askUser,
    touches: () => phone.touches,
    records: {
      list: async (prefix: string) => under(prefix).map(key => phone.kept.get(key)),
      async set(key: string, value: unknown) {
        if (phone.isFull) throw new Error('no space')
        phone.kept.set(key, value)
      },
      remove: async (key: string) => { phone.kept.delete(key) },
      clear: async (prefix: string) => { for (const key of under(prefix)) phone.kept.delete(key) },
    },
  }
})
// Replaces `provide`, which only works within a component.
vi.mock('vue', async original => ({ ...await original<object>(), provide() {} }))

beforeEach(() => {
  phone.kept.clear()
  phone.user = 'u1'
})
afterEach(() => { vi.useRealTimers() })

/** Opens a form. As on the app's pages, a change of the process clears the machine, even if the app makes the change. */
async function openForm(usualProcess = 'spinning') {
  const [form, scope] = inPage(() => {
    const fields = { process: ref(usualProcess), machine: ref(''), text: ref('') }
    watch(fields.process, () => { fields.machine.value = '' })
    return { ...fields, draft: useDraft('report', fields) }
  })
  await settled()
  const told = () => [form.process.value, form.machine.value, form.text.value].join()
  async function fill(process: string, machine: string, text: string) {
    // Marks what follows as input by the user. Tests that set a field without it, such as
    // `process` to "roving", imitate a default that the page fills in.
    phone.touches++
    form.process.value = process
    // The watcher that clears the machine runs after the change of the process. Without this wait
    // it would erase the machine set below.
    await settled()
    form.machine.value = machine
    form.text.value = text
    await settled()
  }
  return { ...form, told, fill, close: () => scope.stop() }
}

it('a form is restored after its session has ended, including fields that clear each other', async () => {
  const before = await openForm()
  await before.fill('winding', '12', 'smoke')
  // The session ends before the form closes. The other way round, closing would count as leaving,
  // and the form would open empty.
  phone.user = null
  before.close()
  phone.user = 'u2'
  const another = await openForm()
  expect([another.told(), another.draft.hasLeft]).toEqual(['spinning,,', false])
  another.close()
  phone.user = 'u1'
  expect((await openForm()).told()).toBe('winding,12,smoke')
})

it('a restored form is still based on the data that the user saw before', async () => {
  const before = await openForm()
  before.draft.keepBasis(kept => kept ?? 'seen')
  await before.fill('winding', '12', 'smoke')
  phone.user = null
  before.close()
  phone.user = 'u1'
  const restored = await openForm()
  // The function receives the basis kept so far. Here that is "seen", so `??` passes over the
  // newer data; otherwise the colleague's change would look as if the user had known it.
  restored.draft.keepBasis(kept => kept ?? 'changed by a colleague')
  await restored.fill('winding', '12', 'smoke and noise')
  expect(restored.draft.basis).toBe('seen')
})

it('a form that was being sent is restored with its untouched defaults and the data that the user saw', async () => {
  const before = await openForm()
  // No touch comes before this, so "roving" counts as a default. The reopened form starts with
  // "spinning"; it can show "roving" only if sending has stored the untouched fields as well.
  before.process.value = 'roving'
  await settled()
  before.draft.keepBasis(() => 'seen')
  await before.draft.markSending(true)
  phone.user = null
  before.close()
  phone.user = 'u1'
  const restored = await openForm()
  expect([restored.told(), restored.draft.basis]).toEqual(['roving,,', 'seen'])
})

/** Opens a page whose form belongs to the chosen day. */
async function openPage(today: string) {
  const opened: string[] = []
  const day: Choice = shallowReactive({ entries: [], selected: today, pick(value: string) { this.selected = value } })
  const [, scope] = inPage(() => useReopened(form => opened.push(form), { day }))
  await settled()
  return { day, opened, close: () => scope.stop() }
}

// The limits are one hour once the shift has ended and eight hours within it. From 21:50 to 22:10
// is 20 minutes, so the form opens. From 21:50 to 23:30 is 100 minutes, and from 09:55 to 15:00
// over five hours, both too long after a shift. From 20:00 to 09:50 is nearly 14 hours, beyond
// either limit. A form that was sent is no longer being edited, so no limit applies to it.
it.each([
  ['the same shift', '18T20:00', '18T20:10', false, ['06-17', 'report']],
  ['just after the early shift', '18T21:50', '18T22:10', false, ['06-17', 'report']],
  ['later in the late shift', '18T21:50', '18T23:30', false, ['06-19']],
  ['the next morning before 10:00', '18T20:00', '19T09:50', false, ['06-19']],
  ['the next day of work', '18T20:00', '19T10:10', false, ['06-19']],
  ['the next day of work after it was sent', '18T20:00', '19T10:10', true, ['06-17', 'report']],
  ['just after the night shift', '19T09:55', '19T10:05', false, ['06-17', 'report']],
  ['the afternoon after the night shift', '19T09:55', '19T15:00', false, ['06-19']],
])('a half-filled form opens by itself only until its writer has gone home: %s', async (_, written, nextStart, isSent, shown) => {
  const timeOf = (day: string) => new Date(`2025-06-${day}+08:00`)
  // Only the date is faked. Timers stay real, so work that waits for one still ends.
  vi.useFakeTimers({ toFake: ['Date'], now: timeOf(written) })
  const before = await openPage('06-18')
  before.day.pick('06-17')
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  if (isSent) await form.draft.markSending(true)
  phone.user = null
  for (const { close } of [before, form]) close()
  phone.user = 'u1'

  vi.setSystemTime(timeOf(nextStart))
  const { day, opened } = await openPage('06-19')
  expect([day.selected, ...opened]).toEqual(shown)
  // A form that didn't open by itself isn't lost: it starts empty, but `hasLeft` still offers the
  // old input.
  const again = await openForm()
  expect([again.told(), again.draft.hasLeft]).toEqual(opened.length ? ['winding,12,smoke', false] : ['spinning,,', true])
})

it('a user who returns to a form that may have arrived isn\'t asked again, unless the page still shows the form or couldn\'t load', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  await form.draft.markSending(true)
  await form.draft.addSent({ what: 'smoke', form: form.draft.text() })
  phone.user = null
  form.close()
  phone.user = 'u1'
  const startApp = async () => {
    const [, scope] = inPage(tellOfAwaitedForms)
    await settled()
    scope.stop()
    // The running total of questions: an equal number at the next start means that the user wasn't
    // asked again.
    return askUser.mock.calls.length
  }
  phone.isOnline = false
  // Without a connection the page can't load, so returning doesn't count and the second start asks
  // again. Online, the third question is the last, until `openForm` shows the form once more and
  // the next start asks a fourth time.
  expect([await startApp(), await startApp()]).toEqual([1, 2])
  phone.isOnline = true
  expect([await startApp(), await startApp()]).toEqual([3, 3])
  expect((await openPage('06-18')).opened).toEqual([])
  await openForm()
  expect(await startApp()).toBe(4)
})

it('a form is empty after the user has left it, and the old draft can be swapped with the new text', async () => {
  const first = await openForm()
  await first.fill('winding', '12', 'smoke')
  first.close()
  const second = await openForm()
  expect([second.told(), second.draft.hasLeft]).toEqual(['spinning,,', true])
  await second.fill('roving', '3', 'noise')
  // Bringing back is an exchange: the text typed meanwhile becomes the draft that is offered.
  // `hasLeft` therefore stays true, and a second call undoes the first.
  await second.draft.bringBack()
  expect([second.told(), second.draft.hasLeft]).toEqual(['winding,12,smoke', true])
  await second.draft.bringBack()
  expect(second.told()).toBe('roving,3,noise')
})

it('a draft is brought back with the defaults that its writer saw, not with later ones', async () => {
  const early = await openForm('the early shift')
  // The process filled in equals the default, so it doesn't differ from an untouched field. It
  // must be stored all the same, or the later default would take its place.
  await early.fill('the early shift', '12', 'smoke')
  early.close()
  const late = await openForm('the late shift')
  await late.draft.bringBack()
  expect(late.told()).toBe('the early shift,12,smoke')
})

it('a draft saved on purpose stays in its form after a refusal, whether the user returns to it or not', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  await form.draft.store()
  // The two functions are called without their draft, so they must not rely on `this`.
  for (const refuse of [form.draft.settle, form.draft.leave]) {
    await form.draft.markSending(true)
    refuse()
    await settled()
    expect([form.draft.isStored, form.draft.isAwaited]).toEqual([true, false])
  }
  form.close()
  // The user was logged in when the form closed, which would leave an unsaved draft empty here.
  // One saved on purpose fills its form again.
  const again = await openForm()
  expect([again.told(), again.draft.hasLeft]).toEqual(['winding,12,smoke', false])
})

it('a draft that the phone has no room for isn\'t reported as saved', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  phone.isFull = true
  await expect(form.draft.store()).rejects.toThrow()
  // The fields were stored while there was room, and closing needs room again to note that the
  // form was left. Only the saving on purpose has failed, so the input is still offered.
  phone.isFull = false
  expect(form.draft.isStored).toBe(false)
  form.close()
  expect((await openForm()).draft.hasLeft).toBe(true)
})

it('two parts of a form can\'t hold a field of the same name, but one can replace the other', async () => {
  const { draft } = await openForm()
  const show = () => inPage(() => draft.hold({ reason: ref('') }))[1]
  const first = show()
  expect(show).toThrow('reason')
  // Stopping the scope frees the name, so the next part may use it.
  first.stop()
  expect(show).not.toThrow()
})

it('changes made after sending can be restored once the earlier version has arrived, and sent separately', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  await form.draft.markSending(true)
  await form.draft.addSent({ what: 'smoke', form: form.draft.text() })
  await form.fill('winding', '12', 'fire')
  // "fire" was typed after "smoke" was sent, so this input remains as a draft. Its list of sent
  // attempts is empty, because the arrived request belongs to the earlier version.
  form.draft.finish(true)
  form.close()
  await settled()
  const next = await openForm()
  await next.draft.bringBack()
  expect([next.told(), next.draft.sent]).toEqual(['winding,12,fire', []])
})

it('default values and sent values aren\'t offered for restoring', async () => {
  const untouched = await openForm()
  untouched.process.value = 'roving'
  await settled()
  untouched.close()
  const sent = await openForm()
  expect(sent.draft.hasLeft).toBe(false)
  await sent.fill('winding', '12', 'smoke')
  sent.draft.finish()
  sent.close()
  await settled()
  // The size of the storage shows more than `hasLeft`: neither the untouched form nor the finished
  // one leaves a record or a field behind.
  expect([(await openForm()).draft.hasLeft, phone.kept.size]).toEqual([false, 0])
})

import { ref, watch } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { inPage, settled } from '../../data/tests/inPage'
import { useDraft } from '../useDraft'

const phone = vi.hoisted(() => ({ touches: 0, user: 'u1' as string | null, kept: new Map<string, unknown>(), isFull: false }))

vi.mock('@/core', () => ({
  toAddress: () => 'report',
  useOpenPage: () => ({ page: {}, query: {} }),
  useSystemStore: () => ({ get sessionInfo() { return phone.user && { userId: phone.user } } }),
}))
vi.mock('@/platform', () => {
  const under = (prefix: string) => [...phone.kept.keys()].filter(key => key.startsWith(prefix)).sort()
  return {
    now: () => new Date(),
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
vi.mock('../../media/attachments/localItem', () => ({}))
// Replaces `provide`, which only works within a component.
vi.mock('vue', async original => ({ ...await original<object>(), provide() {} }))

beforeEach(() => {
  phone.kept.clear()
  phone.user = 'u1'
})

/** Opens a form. As on the app's pages, a change of the process clears the machine, even if the app makes the change. */
async function openForm() {
  const [form, scope] = inPage(() => {
    const fields = { process: ref('spinning'), machine: ref(''), text: ref('') }
    watch(fields.process, () => { fields.machine.value = '' })
    return { ...fields, draft: useDraft('report', fields) }
  })
  await settled()
  const told = () => [form.process.value, form.machine.value, form.text.value].join()
  async function fill(process: string, machine: string, text: string) {
    phone.touches++
    form.process.value = process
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
  restored.draft.keepBasis(kept => kept ?? 'changed by a colleague')
  await restored.fill('winding', '12', 'smoke and noise')
  expect(restored.draft.basis).toBe('seen')
})

it('a form that was being sent is restored with its untouched defaults and the data that the user saw', async () => {
  const before = await openForm()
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

it('a form is empty after the user has left it, and the old draft can be swapped with the new text', async () => {
  const first = await openForm()
  await first.fill('winding', '12', 'smoke')
  first.close()
  const second = await openForm()
  expect([second.told(), second.draft.hasLeft]).toEqual(['spinning,,', true])
  await second.fill('roving', '3', 'noise')
  await second.draft.bringBack()
  expect([second.told(), second.draft.hasLeft]).toEqual(['winding,12,smoke', true])
  await second.draft.bringBack()
  expect(second.told()).toBe('roving,3,noise')
})

it('a draft saved on purpose stays in its form after a refusal, whether the user returns to it or not', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  await form.draft.store()
  for (const refuse of [form.draft.settle, form.draft.leave]) {
    await form.draft.markSending(true)
    refuse()
    await settled()
    expect([form.draft.isStored, form.draft.isAwaited]).toEqual([true, false])
  }
  form.close()
  const again = await openForm()
  expect([again.told(), again.draft.hasLeft]).toEqual(['winding,12,smoke', false])
})

it('a draft that the phone has no room for isn\'t reported as saved', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  phone.isFull = true
  await expect(form.draft.store()).rejects.toThrow()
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
  first.stop()
  expect(show).not.toThrow()
})

it('changes made after sending can be restored once the earlier version has arrived, and sent separately', async () => {
  const form = await openForm()
  await form.fill('winding', '12', 'smoke')
  await form.draft.markSending(true)
  await form.draft.addSent({ what: 'smoke', form: form.draft.text() })
  await form.fill('winding', '12', 'fire')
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
  expect([(await openForm()).draft.hasLeft, phone.kept.size]).toEqual([false, 0])
})

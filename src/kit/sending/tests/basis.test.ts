/*
 * Checks what becomes of a user's input when a colleague changes the same data before it is sent.
 * The functions that merge and compare values are called directly at first. `openScore` then joins
 * `useSubmit` and `useDraft` into a whole form, and the last tests give `useAction` a `read` that
 * answers, changes its answer, fails or hangs. The calls of `askUser` show what the user was told.
 * They and the map `stored`, which replaces the phone's storage, are cleared before each test,
 * since a draft left there could turn up in the next form.
 */
import { nextTick, ref, shallowRef } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { inPage, settled } from '../../data/tests/inPage'
import { fillGaps, findDisputed, findEmptied, findFilledIn, mergeValues, withOwnValues } from '../basis'
import { useAction } from '../useAction'
import { useDraft } from '../useDraft'
import { useSubmit } from '../useSubmit'

/**
 * Vitest moves `vi.mock` above the imports, so the values that its factories use are created with
 * `vi.hoisted`; a plain constant might not exist yet.
 */
const askUser = vi.hoisted(() => vi.fn())
const stored = vi.hoisted(() => new Map<string, unknown>())
vi.mock('@/platform', async original => {
  const under = (prefix: string) => [...stored.keys()].filter(key => key.startsWith(prefix))
  const records = {
    list: async (prefix: string) => under(prefix).map(key => stored.get(key)),
    set: async (key: string, value: unknown) => { stored.set(key, value) },
    remove: async (key: string) => { stored.delete(key) },
    clear: async (prefix: string) => { for (const key of under(prefix)) stored.delete(key) },
  }
  // The number rises with each call, so code that compares two readings finds that the user has
  // touched the screen in between.
  let touches = 0
  return { ...await original<object>(), askUser, showToast() {}, records, touches: () => touches++ }
})
vi.mock('@/core', async original => ({
  ...await original<object>(),
  isOpen: () => false,
  toAddress: () => 'score',
  useAppFacade: () => ({}),
  useOpenPage: () => ({ page: { title: { text: 'Score' } }, query: {} }),
  useSystemStore: () => ({ sessionInfo: { userId: 'u1' } }),
}))
vi.mock('@/texts', async original => ({ ...await original<object>(), t: (key: string) => key }))
vi.mock('../useSpinner', () => ({ useSpinner: () => (run: () => unknown) => run() }))
vi.mock('../usePageWork', () => ({ usePageWork: () => (run: () => unknown) => run() }))
// Replaces `provide`, which only works within a component.
vi.mock('vue', async original => ({ ...await original<object>(), provide() {} }))
beforeEach(() => {
  askUser.mockReset()
  stored.clear()
})

type Values = Record<string, string>

// The columns are the values before the input, those at the back end now, those the user wants,
// the merge and the disputed names. In the first row, `start` became 11:00 at the back end while
// the user kept 12:00, so 11:00 stays, and `track` 2 comes from the user. In the last row, 1
// became 3 there and 2 here: the user's 2 wins, but is disputed.
it.each<[string, Values, Values, Values, Values, string[]]>([
  ['the changes of both', { start: '12:00', track: '1' }, { start: '11:00', track: '1' }, { start: '12:00', track: '2' }, { start: '11:00', track: '2' }, []],
  ['a value that both changed in the same way', { track: '1' }, { track: '2' }, { track: '2' }, { track: '2' }, []],
  ['what only a colleague has filled in', { a: '', b: '' }, { a: '3', b: '' }, { a: '', b: '2' }, { a: '3', b: '2' }, []],
  ['the user\'s value if both changed it differently', { track: '1' }, { track: '3' }, { track: '2' }, { track: '2' }, ['track']],
])('a merge keeps %s', (_, before, present, wanted, merged, disputed) => {
  expect(mergeValues(before, present, wanted)).toEqual(merged)
  expect(findDisputed(before, present, wanted)).toEqual(disputed)
})

type Points = Record<string, number | null>

// A point that the user left empty is filled from the back end, as in the third row: null becomes
// 5 and is told as added. Zero is a value, so the 0 of the first row is sent over the 20. In the
// last row, `b` is null too but stays null: the user had saved 1 there, so the empty field is a
// change and not a gap.
it.each<[string, { seen?: Points, own?: Points, present: Points, shown: Points }, Points, Partial<ReturnType<typeof findFilledIn>>]>([
  ['what stands on the screen, and tells what a colleague has saved instead', { present: { a: 20 }, shown: { a: 0 } }, { a: 0 }, { replaced: ['a'] }],
  ['an untouched value as it stands', { seen: { a: 1 }, present: { a: 20 }, shown: { a: 1 } }, { a: 1 }, { replaced: ['a'] }],
  ['what only a colleague has filled in', { present: { a: 5, b: null }, shown: { a: null, b: 2 } }, { a: 5, b: 2 }, { added: ['a'] }],
  ['a value that the back end doesn\'t return', { seen: { a: 4 }, present: { a: null }, shown: { a: 4 } }, { a: 4 }, {}],
  ['the user\'s change of an own saved value', { own: { a: 4, b: 1 }, present: { a: 4, b: 1 }, shown: { a: 3, b: null } }, { a: 3, b: null }, {}],
])('a checklist sends %s', (_, { seen = {}, own, present, shown }, sent, told) => {
  const before = withOwnValues({ a: null, b: null, ...seen }, present, own ? [own] : [])
  expect(fillGaps(before, present, shown)).toEqual(sent)
  expect(findFilledIn(before, present, shown)).toEqual({ replaced: [], added: [], ...told })
})

// `changed` still has a value at the back end, and the form leaves `emptiedByBoth` empty as well.
// `missing` isn't in `present` at all: a name that the back end doesn't return is no proof that
// somebody emptied it.
it('a value counts as emptied by a colleague only if it was there, and if the form would fill it in again', () => {
  const before = { emptied: 1, empty: null, emptiedByBoth: 1, changed: 1, missing: 1 }
  const present: Points = { emptied: null, empty: null, emptiedByBoth: null, changed: 2 }
  expect(findEmptied<Points>(before, present, { emptied: 1, empty: 1, emptiedByBoth: null, changed: 1, missing: 1 })).toEqual(['emptied'])
})

/** A score that two people can save for later before one of them submits it. It shows the saved points with the user's input. */
function openScore(mill: { points: Points }) {
  // `mill.points` is replaced by a new object at each change and not altered in place. The page
  // therefore goes on showing the old points until a "show" step.
  const shown = shallowRef(mill.points)
  const typed = ref<Points>({})
  const isLast = ref(true)
  const [form, page] = inPage(() => useSubmit({
    draft: useDraft('score', { typed }),
    basedOn: {
      was: () => shown.value,
      entered: () => Object.keys(typed.value),
      read: async () => mill.points,
      valuesOf: ({ points }) => points,
      tell: (before, present, { points }) => findFilledIn(before, present, points).replaced.map(name => `${name}: ${present[name]}`).join(),
      // A colleague's points are put into the fields that the user left empty; otherwise sending
      // the whole object would erase them.
      merge: (before, present, what) => ({ ...what, points: fillGaps(before, present, what.points) }),
    },
    read: () => ({ points: { ...shown.value, ...typed.value }, isLast: isLast.value }),
    send: async ({ points }) => { mill.points = points },
    isInterim: ({ isLast }) => !isLast,
  }))
  async function submit(asLast: boolean) {
    isLast.value = asLast
    await form.submit()
  }
  return { shown, typed, submit, close: () => page.stop() }
}

/**
 * The steps: "a2" is the user's input, "A9" that of a colleague. "show": the page shows what is saved now. "save": the
 * user saves the form for later. "restart": the app starts anew.
 */
it.each<[string, string, string]>([
  ['what a colleague has changed', 'a2 A9', 'a: 9'],
  ['the same once the page has renewed itself', 'a2 A9 show', 'a: 9'],
  ['the same after saving', 'a2 save show A9 show', 'a: 9'],
  ['the same if the page hasn\'t shown the saved value', 'a2 save A9 show', 'a: 9'],
  ['the same after two savings and more input', 'a2 save show b1 save show A9 show c3', 'a: 9'],
  ['the same after a restart', 'a2 save show b1 A9 restart show', 'a: 9'],
  ['that a colleague has put back the former value', 'A5 show a2 save show A5 show', 'a: 5'],
  ['nothing if the page had shown the change', 'b1 A9 show a2', ''],
  ['nothing if the page had shown the change after saving', 'b1 save A9 show a2', ''],
  ['nothing about the user\'s own saved value', 'a2 save a3', ''],
  ['nothing about other items', 'a2 save B9 show', ''],
])('before a score is submitted, the user is told %s', async (_, steps, told) => {
  const mill = { points: {} as Points }
  let phone = openScore(mill)
  await settled()
  // A restart doesn't close the former form. Closing it would count as leaving, and the new form
  // wouldn't be filled with its draft.
  for (const step of steps.split(' ')) {
    // "a2" gives "a" and 2. Capital letters sort before "a", so "A9" is a colleague's step. The
    // words are compared first, so their useless number isn't read.
    const [name, points] = [step[0]!, Number(step[1])]
    if (step === 'show') phone.shown.value = mill.points
    else if (step === 'save') await phone.submit(false)
    else if (step === 'restart') phone = openScore(mill)
    else if (name < 'a') mill.points = { ...mill.points, [name.toLowerCase()]: points }
    else phone.typed.value = { ...phone.typed.value, [name]: points }
    await nextTick()
    await settled()
  }
  // Saving for later must not have asked anything, even though it sends points as well.
  expect(askUser).not.toHaveBeenCalled()
  askUser.mockResolvedValue(true)
  await phone.submit(true)
  // In "a2 save show A9 show", saving stores 2, a colleague makes it 9, and the typed 2 would
  // replace that 9, so "a: 9" is told. In "a2 save a3", the back end still holds the user's own 2,
  // and nothing is told.
  expect(askUser.mock.calls.map(([{ text }]) => text).join()).toBe(told)
  phone.close()
})

it('a score isn\'t sent without the present one, since it would empty what colleagues have filled in', async () => {
  const mill = { points: {} as Points }
  const phone = openScore(mill)
  await settled()
  phone.typed.value = { a: 2 }
  const save = vi.fn()
  // Reading fails from here on, and `save` would notice if the form wrote points. This comes after
  // the form has opened, because `openScore` reads the points itself. The user would agree to any
  // question, so a refusal can't be what stops the sending.
  Object.defineProperty(mill, 'points', { get() { throw new Error('busy') }, set: save })
  askUser.mockResolvedValue(true)
  await phone.submit(true)
  expect(save).not.toHaveBeenCalled()
  phone.close()
})

interface Machine { id: string, person: string }
const seen: Machine = { id: '1', person: 'Ann' }

// What is sent is the data just read, so Bob stays in the second row. If reading fails, the user
// is asked with the text of the error, and a yes sends the data seen before.
it.each<[string, () => Promise<Machine>, boolean | undefined, string | undefined, Machine | undefined]>([
  ['sends the present data without a question if nothing has changed', async () => ({ ...seen }), undefined, undefined, seen],
  ['tells a colleague\'s change and sends on top of it', async () => ({ ...seen, person: 'Bob' }), true, 'Bob', { id: '1', person: 'Bob' }],
  ['sends nothing if the user looks at the change first', async () => ({ ...seen, person: 'Bob' }), false, 'Bob', undefined],
  ['can still be sent if the present data can\'t be read', async () => { throw new Error('busy') }, true, 'busy', seen],
])('an action %s', async (_, read, answer, told, sent) => {
  askUser.mockResolvedValue(answer)
  const send = vi.fn(async (_: Machine) => {})
  const isDone = await useAction(send, {
    basedOn: { read, tell: (before, { person }) => person === before.person ? undefined : person },
  })(seen)
  expect(isDone).toBe(!!sent)
  expect(askUser.mock.calls.map(([{ text }]) => text)).toEqual(told ? [told] : [])
  expect(send.mock.calls).toEqual(sent ? [[sent]] : [])
})

// With `isNeeded`, a failed reading ends the action without a question. Without it, as in the last
// row above, the user may send anyway.
it('an action that replaces a whole list isn\'t sent if the present list can\'t be read', async () => {
  askUser.mockResolvedValue(true)
  const send = vi.fn(async (_: Machine) => {})
  await useAction(send, { basedOn: { read: async (): Promise<Machine> => { throw new Error('busy') }, isNeeded: true } })(seen)
  expect(askUser).not.toHaveBeenCalled()
  expect(send).not.toHaveBeenCalled()
})

// A refusal isn't remembered: the same "Bob" is told three times in three attempts. Within one
// attempt, a change already told isn't repeated, as the next test shows.
it('a change that the user wants to look at first is told again at each attempt, until the user sends anyway', async () => {
  const send = vi.fn(async (_: Machine) => {})
  const put = useAction(send, { basedOn: { read: async () => ({ id: '1', person: 'Bob' }), tell: (_, { person }) => person } })
  for (const answer of [false, false, true]) {
    expect(send).not.toHaveBeenCalled()
    askUser.mockResolvedValueOnce(answer)
    await put(seen)
  }
  expect(askUser.mock.calls.map(([{ text }]) => text)).toEqual(['Bob', 'Bob', 'Bob'])
  expect(send.mock.calls).toEqual([[{ id: '1', person: 'Bob' }]])
})

// After a yes, the data is read again, until a reading brings nothing new. In the first row, Bob
// is told, then Carl; the third reading repeats Carl, so Carl is sent. A failure is told once in
// the same way, but a missing connection ends the attempt.
it.each<[string, (string | Error)[], string[], string | undefined]>([
  ['is told, too', ['Bob', 'Carl', 'Carl'], ['Bob', 'Carl'], 'Carl'],
  ['that repeats the one told isn\'t told again', ['Bob', 'Bob'], ['Bob'], 'Bob'],
  ['counts if the first reading failed', [new Error('busy'), 'Bob', 'Bob'], ['busy', 'Bob'], 'Bob'],
  ['is unknown if it can\'t be read: the last data known is sent', ['Bob', new Error('busy'), new Error('busy')], ['Bob', 'busy'], 'Bob'],
  ['can\'t be read without a connection: nothing is sent', ['Bob', Object.assign(new Error('offline'), { $isNetworkUnavailable: true, rawMessage: 'timeout' })], ['Bob'], undefined],
])('a change that a colleague makes while the user is asked %s', async (_, replies, told, sent) => {
  askUser.mockResolvedValue(true)
  const send = vi.fn(async (_: Machine) => {})
  async function read(): Promise<Machine> {
    const reply = replies.shift()!
    if (reply instanceof Error) throw reply
    return { id: '1', person: reply }
  }
  await useAction(send, { basedOn: { read, tell: (before, { person }) => person === before.person ? undefined : person } })(seen)
  expect(askUser.mock.calls.map(([{ text }]) => text)).toEqual(told)
  expect(send.mock.calls).toEqual(sent ? [[{ id: '1', person: sent }]] : [])
  // Shows that the last planned reading took place too, such as the one that only repeats "Bob".
  expect(replies).toEqual([])
})

describe('weak Wi-Fi', () => {
  beforeEach(() => { vi.useFakeTimers() })
  afterEach(() => { vi.useRealTimers() })

  it('a lost request for the present data is repeated without a question', async () => {
    const lost = Object.assign(new Error('no response'), { $isNetworkUnavailable: true })
    const send = vi.fn(async (_: Machine) => {})
    const sent = useAction(send, { basedOn: { read: vi.fn(async () => seen).mockRejectedValueOnce(lost), tell: () => undefined } })(seen)
    // The clock has to be moved before `sent` is awaited: with fake timers, the pause before the
    // repetition wouldn't end by itself.
    await vi.advanceTimersByTimeAsync(1000)
    await sent
    expect(askUser).not.toHaveBeenCalled()
    expect(send.mock.calls).toEqual([[seen]])
  })

  it('nothing is sent while the present data hasn\'t come', async () => {
    const send = vi.fn(async (_: Machine) => {})
    // This reading never ends, so the action isn't awaited; the test would hang.
    void useAction(send, { basedOn: { read: () => new Promise<Machine>(() => {}), tell: () => undefined } })(seen)
    await vi.advanceTimersByTimeAsync(25_000)
    expect(askUser).not.toHaveBeenCalled()
    expect(send).not.toHaveBeenCalled()
  })
})

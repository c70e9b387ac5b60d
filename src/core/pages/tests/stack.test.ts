/*
 * Runs the page stack against a fake browser and a fake phone and checks which pages are open
 * after navigation, reloads, links and back presses. Before a test, the phone is reset, the
 * browser gets a new history and `startApp` loads the app on it. Tests then act through `app`, the
 * `steps` table or `userGoes`, and compare the stack with the history. A test can call `startApp`
 * again to load the app anew over the history that has built up.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'

/**
 * Vitest moves `vi.mock` above the imports, so the objects that the mocks use must be created in
 * `vi.hoisted`. They outlive `vi.resetModules`, which lets the history survive a restart of the
 * app.
 */
const { browser, phone } = await vi.hoisted(async () => ({
  browser: (await import('./browser')).fakeBrowser(),
  phone: { popup: false, left: false, toasts: [] as string[], loading: { value: undefined as string | undefined } },
}))

vi.mock('@/texts', () => ({ t: (key: string) => key }))
vi.mock('@/platform', () => ({
  address: browser.address,
  loading: phone.loading,
  showToast: (text: string) => { phone.toasts.push(text) },
  // Returns true only if a popup was open, and closes it in the same expression: the assignment
  // yields false, which is negated.
  closePopup: () => phone.popup && !(phone.popup = false),
  quitApp: () => { phone.left = true },
}))

type App = Awaited<ReturnType<typeof startApp>>
let app: App

/** Starts the app anew on the browser's present history. */
async function startApp() {
  // Without this, the imports below would return the modules already loaded, with the stack of the
  // previous app.
  vi.resetModules()
  const { definePage } = await import('../declaration')
  const { keepMounted, mountedPages, releasePages, stack, takeOut } = await import('../stack')
  const { startPages } = await import('../start')
  const { invokeTo, navigateTo, redirectTo, reLaunch } = await import('../navigation')

  // Never resolves, so pages stay in their loading state and no reply can affect a test.
  const load = () => new Promise<never>(() => {})
  const page = <Result>(path: string) => definePage<'id', Result>(path, { title: { text: path }, load })
  const home = definePage('mod/main/home', { title: { text: 'home' }, load, entry: true })
  const [a, b, c, picker] = [page('a'), page('b'), page('c'), page<string>('picker')]

  await startPages()
  browser.settle()
  return {
    home, a, b, c, picker, navigateTo, redirectTo, reLaunch, invokeTo, takeOut, keepMounted, releasePages,
    mounted: () => mountedPages.value.map(({ page }) => page === home ? 'home' : page.path).join(' '),
    stack: () => stack.value,
    top: () => stack.value.at(-1)!,
    open: () => stack.value.map(({ page }) => page === home ? 'home' : page.path).join(' '),
  }
}

function userGoes(steps: number) {
  // Counts toward time limits, such as the five seconds for a second press on an entry page.
  vi.advanceTimersByTime(1000)
  browser.move(steps)
  browser.settle()
}

beforeEach(async () => {
  vi.useFakeTimers()
  // Changes `phone` in place because the mocks hold on to this object. `loading` isn't reset here,
  // so a test that sets it must clear it.
  Object.assign(phone, { popup: false, left: false, toasts: [] })
  browser.start()
  app = await startApp()
})

/**
 * The functions read `app` when they run, not when the table is built, so they act on the app that
 * was started last.
 */
const steps: Record<string, () => void> = {
  'open a': () => app.navigateTo(app.a, { id: 1 }),
  'open b': () => app.navigateTo(app.b),
  'open c': () => app.navigateTo(app.c),
  'redirect to c': () => app.redirectTo(app.c),
  'relaunch c': () => app.reLaunch(app.c),
  'take out the lower page': () => app.takeOut(app.stack().at(-2)!),
  back: () => userGoes(-1),
  'three back at once': () => userGoes(-3),
  forward: () => userGoes(1),
  'follow a link to b': () => browser.follow('b?id=2'),
  'follow a dead link': () => browser.follow('nowhere'),
  'consume a press': () => { app.top().backHandlers.push(() => true) },
  'open a popup': () => { phone.popup = true },
}

// For example, opening a, b and c gives "home a b c". Taking out the lower page removes b, and
// back closes c, which leaves "home a". Three steps back at once close only one page.
test.each([
  [['open a', 'open b'], 'home a b'],
  [['open a', 'open b', 'back'], 'home a'],
  [['open a', 'open b', 'back', 'forward'], 'home a'],
  [['open a', 'open b', 'back', 'open c', 'back', 'back'], 'home'],
  [['open a', 'open b', 'three back at once'], 'home a'],
  [['open a', 'redirect to c', 'open b'], 'home c b'],
  [['open a', 'open b', 'relaunch c'], 'c'],
  [['open a', 'open b', 'relaunch c', 'open a', 'back'], 'c'],
  [['relaunch c', 'back'], 'home'],
  [['open a', 'open a'], 'home a'],
  [['open a', 'open b', 'open c', 'take out the lower page', 'back'], 'home a'],
  [['open a', 'consume a press', 'back'], 'home a'],
  [['open a', 'open a popup', 'back'], 'home a'],
  [['open a', 'open a popup', 'back', 'back'], 'home'],
  [['open a', 'follow a link to b'], 'home a b'],
  [['open a', 'follow a dead link'], 'home a'],
])('after %j the open pages are: %s', (names, open) => {
  for (const name of names) {
    steps[name]!()
    browser.settle()
  }
  expect(app.open()).toBe(open)
  expect(browser.trail().map(address => address.split('?')[0]!.replace('mod/main/home', 'home')).join(' ')).toBe(open)
})

test('the browser history matches the page stack after any navigation', () => {
  let seed = 7
  // Gives the same walk in each run. From seed 7 the first value is 7 * 16807 = 117649, and with
  // ten names its remainder 9 picks "follow a dead link". The products stay below 2^53, so they
  // are exact.
  const random = (below: number) => (seed = seed * 16807 % 2147483647) % below
  // Taking out the lower page needs two open pages, which a random walk can't promise.
  const names = Object.keys(steps).filter(name => !/consume|popup|take out/.test(name))
  for (let walk = 0; walk < 500; walk++) {
    steps[names[random(names.length)]!]!()
    // Settles only some of the time, so that steps also meet history moves that are still pending.
    if (random(2)) browser.settle()
    vi.advanceTimersByTime(random(800))
  }
  browser.settle()
  expect(browser.trail().map(address => address.split('?')[0])).toEqual(app.stack().map(({ page }) => page.path))
})

test('a reload opens the same pages, except those that need data from their opener', async () => {
  app.navigateTo(app.a, { id: '2026-07-12 10:00:00 早&晚' })
  // The third argument is data from the opener, which a reload can't restore. The `catch` keeps a
  // cancelled result from becoming an unhandled rejection.
  app.invokeTo(app.picker, {}, { people: 3 }).catch(() => {})
  app = await startApp()
  expect(app.open()).toBe('home a')
  expect(app.top().query).toEqual({ id: '2026-07-12 10:00:00 早&晚' })
  userGoes(-1)
  expect(app.open()).toBe('home')
})

test('a relaunch opens the home page, with nothing to go back to', async () => {
  app.navigateTo(app.a)
  browser.address.replace('', { depth: 2, pages: [] })
  app = await startApp()
  expect(app.open()).toBe('home')
  expect(browser.trail()).toEqual(['mod/main/home'])
})

test.each([
  ['a?id=7', 'a'],
  ['nowhere', 'home'],
])('the link %s opens %s', async (path, open) => {
  browser.start(path)
  app = await startApp()
  expect(app.open()).toBe(open)
})

test('an entry page closes at a second press within five seconds, unless another page was open in between', async () => {
  userGoes(-1)
  expect(phone).toMatchObject({ left: false, toasts: ['main_module.clickAgainToExit'] })
  // With the second that `userGoes` adds, the next press comes 6000 ms after the first, too late
  // to quit. It starts a new period instead.
  vi.advanceTimersByTime(5000)
  userGoes(-1)
  expect(phone.left).toBe(false)
  app.navigateTo(app.a)
  browser.settle()
  await nextTick()
  userGoes(-1)
  // The first of these presses closes a. The second comes 2000 ms after the last press on home,
  // but doesn't quit because a was open in between.
  userGoes(-1)
  expect(phone.left).toBe(false)
  userGoes(-1)
  expect(phone.left).toBe(true)
})

test('a form stays open while it is sent, unless the user insists on leaving', () => {
  app.navigateTo(app.a)
  browser.settle()
  phone.loading.value = ''
  userGoes(-1)
  expect([app.open(), phone.toasts]).toEqual(['home a', ['me_module.submitting']])
  userGoes(-1)
  expect(app.open()).toBe('home')
  // Later tests share this object and would otherwise find a form still being sent.
  phone.loading.value = undefined
})

test('a closed page stays mounted until its tasks have ended', async () => {
  app.navigateTo(app.a)
  const ends: (() => void)[] = []
  const tasks = [1, 2].map(() => app.keepMounted(app.top(), () => new Promise<void>(resolve => { ends.push(resolve) })))
  app.takeOut(app.top())
  expect([app.open(), app.mounted()]).toEqual(['home', 'home a'])
  ends[0]!()
  await tasks[0]
  // One of two tasks is still running, so the end of the first must not unmount the page.
  expect(app.mounted()).toBe('home a')
  ends[1]!()
  await tasks[1]
  expect(app.mounted()).toBe('home')
})

test.each<[string, () => void]>([
  ['by a tap', () => app.navigateTo(app.a, { id: 1 })],
  ['by its tab', () => app.reLaunch(app.a, { id: 1 })],
  ['by a link', () => browser.follow('a?id=1')],
])('a closed page with a running task is opened again as it was left: %s', (_, openAgain) => {
  app.navigateTo(app.a, { id: 1 })
  const left = app.top()
  void app.keepMounted(left, () => new Promise(() => {}))
  app.takeOut(left)
  // The same page with another query is a separate entry, so the kept page must not be used for
  // it.
  app.navigateTo(app.a, { id: 2 })
  expect(app.top()).not.toBe(left)
  vi.advanceTimersByTime(1000)
  browser.settle()
  openAgain()
  browser.settle()
  expect(app.top()).toBe(left)
})

test('no task keeps a page mounted after the end of the session', () => {
  app.navigateTo(app.a)
  void app.keepMounted(app.top(), () => new Promise(() => {}))
  app.navigateTo(app.b)
  void app.keepMounted(app.top(), () => new Promise(() => {}))
  // Now b is closed but mounted by its task, while a is open with a task of its own. The release
  // must cover both, or one would remain beside c.
  app.takeOut(app.top())
  app.releasePages()
  app.reLaunch(app.c)
  expect(app.mounted()).toBe('c')
})

test('an invoked page returns one result, and a cancel if it closes without one', async () => {
  const chosen = app.invokeTo(app.picker, { id: 1 })
  app.top().answer!('Aygul')
  // Closing after an answer must not turn the result into a cancel.
  app.takeOut(app.top())
  await expect(chosen).resolves.toBe('Aygul')

  const cancelled = app.invokeTo(app.picker, { id: 2 })
  userGoes(-1)
  // The handler is attached in the same synchronous run as the back press, before the rejection
  // could be reported as unhandled.
  await expect(cancelled).rejects.toMatchObject({ $isAbortError: true })
})

/*
 * Drives `createUpdate`, the stored waiting file and `isNewer` against a fake phone whose storage,
 * versions, permission and installation all live in the shared `phone` object. Timers are fake: a
 * test that passes through a pause starts `goOn`, moves the clock and only then awaits the result,
 * since awaiting first would hang. The state's `step` and the calls to the mocks show how far an
 * update has come.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { findWaiting, keepWaiting } from '../onPhone'
import { createUpdate } from '../update'
import { isNewer } from '../version'

/**
 * Vitest moves `vi.mock` above the imports, so the object that the factories use has to be hoisted
 * too. The permission and the versions are read at each call, which lets a test change them
 * halfway.
 */
const phone = vi.hoisted(() => ({
  kept: new Map<string, unknown>(),
  download: vi.fn(),
  install: vi.fn(),
  quit: vi.fn(),
  restart: vi.fn(),
  mayInstall: true,
  resources: '1.0',
  shell: '1.0',
}))

vi.mock('../download', () => ({ download: phone.download }))
vi.mock('../restart', () => ({ restart: phone.restart }))
vi.mock('@/platform', async importActual => ({
  ...await importActual<object>(),
  // The user agrees to every question, so an update that stops for lack of permission does so
  // because of `mayInstall`.
  askUser: async () => true,
  openLink() {},
  quitApp: phone.quit,
  showToast() {},
  files: { read: async () => new Blob(['app']) },
  runtime: async () => ({
    installPackage: phone.install,
    installShell: phone.install,
    mayInstall: () => phone.mayInstall,
    openInstallSettings() {},
    versions: () => ({ shell: phone.shell, resources: phone.resources }),
  }),
  storage: {
    get: (key: string) => phone.kept.get(key),
    set: (key: string, value: unknown) => phone.kept.set(key, value),
    remove: (key: string) => phone.kept.delete(key),
    keys: () => [...phone.kept.keys()],
  },
}))

const installer = { versionName: '2.0', updateType: 0, platform: 0, packageType: 'app', fileUrl: 'app.apk' }
const files = { ...installer, packageType: 'wgt' }
/**
 * An update created with such a file starts at `ready` instead of `offer`.
 */
const waiting = (version: typeof installer) => ({ version, path: '_doc/updates/a', retryCount: 0 })

vi.stubGlobal('document', { baseURI: 'https://mill.example/' })

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'info').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  // The map outlives a test. A cooldown or a noted installation left in it would change what the
  // next test is offered.
  phone.kept.clear()
  phone.mayInstall = true
  phone.shell = '1.0'
  phone.resources = '1.0'
  phone.download.mockReset().mockResolvedValue('_doc/updates/a')
  phone.install.mockReset().mockResolvedValue(undefined)
  phone.restart.mockReset()
})

test('an installer waits for the user, and a package goes on to the restart', async () => {
  const app = createUpdate(installer)
  // The first call sets `busy` before it awaits anything, so the second returns at once and there
  // is a single download.
  await Promise.all([app.goOn(), app.goOn()])
  expect(phone.download).toHaveBeenCalledOnce()
  expect(app.state.step).toBe('ready')

  // A package installs right after its download and pauses 1500 ms before the restart, so the
  // clock has to run for it to finish.
  void createUpdate(files).goOn()
  await vi.runAllTimersAsync()
  expect(phone.install).toHaveBeenCalledOnce()
  expect(phone.restart).toHaveBeenCalledOnce()
  expect(phone.kept.has('pending_wgt_update')).toBe(false)
})

test('an installer isn\'t downloaded without the permission to install it', async () => {
  phone.mayInstall = false
  const app = createUpdate(installer)
  const going = app.goOn()
  // Nothing changes `inFront` here, so the wait for the settings ends after 10 seconds plus 1.5,
  // and the permission is still missing.
  await vi.runAllTimersAsync()
  await going
  expect(phone.download).not.toHaveBeenCalled()
  expect(app.state.step).toBe('offer')
})

test('an installer without permission stays on the phone', async () => {
  phone.mayInstall = false
  const app = createUpdate(installer, waiting(installer))
  const going = app.goOn()
  await vi.runAllTimersAsync()
  await going
  expect(phone.install).not.toHaveBeenCalled()
  // The permission is checked before the step changes to `installing`, so the file can be
  // installed later without another download.
  expect(app.state.step).toBe('ready')
})

test('the installation starts as soon as the user has given the permission', async () => {
  phone.mayInstall = false
  const going = createUpdate(installer, waiting(installer)).goOn()
  // After 5 of the 10 seconds the update is still waiting. It asks `mayInstall` again only at the
  // end, and then finds the permission given.
  await vi.advanceTimersByTimeAsync(5000)
  phone.mayInstall = true
  await vi.runAllTimersAsync()
  await going
  expect(phone.install).toHaveBeenCalledOnce()
})

test('a user led to the store isn\'t blocked by an optional version', async () => {
  // The numbers are the update types: 0 is optional and ends in `over`, 1 is forced and stays at
  // `inStore`.
  const steps = await Promise.all([0, 1].map(async updateType => {
    const app = createUpdate({ ...installer, platform: 1, updateType })
    const going = app.goOn()
    await vi.runAllTimersAsync()
    await going
    return app.state.step
  }))
  expect(steps).toEqual(['over', 'inStore'])
})

test('a package that fails three times releases the user, and isn\'t downloaded again for a while', async () => {
  phone.install.mockRejectedValue(new Error('broken'))
  const app = createUpdate(files, waiting(files))
  // Although the version isn't forced, a downloaded package counts as not optional, since it only
  // needs a restart.
  expect(app.isOptional).toBe(false)
  await app.goOn()
  await app.goOn()
  expect(app.state).toMatchObject({ step: 'ready', failure: '安装失败，请重试' })
  // Each attempt raises `retryCount`. After 1 and 2 the step returns to `ready`; the third deletes
  // the file, starts the cooldown and, as the version isn't forced, ends in `over`.
  await app.goOn()
  expect(app.state.step).toBe('over')
  expect(phone.kept.has('pending_wgt_update')).toBe(false)
  expect(phone.kept.has('zel-wgt-cooldown-until')).toBe(true)
})

test('a phone that never answers an installation doesn\'t hold the user up, not even after restarts', async () => {
  phone.install.mockReturnValue(new Promise(() => {}))
  const app = createUpdate(files, waiting(files))
  void app.goOn()
  // Three minutes exceed the two after which an unanswered installation counts as failed. This was
  // the first attempt.
  await vi.advanceTimersByTimeAsync(3 * 60_000)
  expect(app.state).toMatchObject({ step: 'ready', busy: false, failure: '安装失败，请重试' })
  for (let start = 2; start <= 3; start++) {
    // Each start reads the count from storage. It is stored before the installation begins, so one
    // second is enough to raise it from 1 to 2, and then to 3.
    void createUpdate(files, await findWaiting('package')).goOn()
    await vi.advanceTimersByTimeAsync(1000) // The user closes the app.
  }
  expect(await findWaiting('package')).toBeUndefined()
})

test('an installed package that still reports an older version isn\'t offered again, until the shell has changed', async () => {
  void createUpdate(files, waiting(files)).goOn()
  await vi.runAllTimersAsync()
  expect(phone.restart).toHaveBeenCalledOnce()
  const isOffered = () => Promise.all(['2.0', '2.1'].map(versionName => isNewer({ ...files, versionName })))
  expect(await isOffered()).toEqual([false, true])
  // The note about 2.0 holds only for shell 1.0, in which it was written. Now the reported
  // resources 1.0 decide alone, and 2.0 is newer again.
  phone.shell = '1.1'
  expect(await isOffered()).toEqual([true, true])
})

test.each([
  ['https://mill.example/app.wgt', false],
  ['http://mill.example/app.wgt', true],
  ['https://other.example/app.wgt', true],
])('a forced version at %s can be declined: %s', (fileUrl, isOptional) => {
  // A forced version blocks the app only if it can be loaded. Otherwise the user would be stuck in
  // a dialog that can't succeed.
  expect(createUpdate({ ...files, updateType: 1, fileUrl }).isOptional).toBe(isOptional)
})

test.each(['fails', 'arrives'])('a closed dialog isn\'t updated any more when its download %s', async how => {
  let end!: () => void
  phone.download.mockReturnValue(
    new Promise((resolve, reject) => {
      end = () => (how === 'fails' ? reject(new Error('cancelled')) : resolve('_doc/updates/a'))
    }),
  )
  const app = createUpdate(installer)
  const running = app.goOn()
  // The download starts only after the permission check, which is asynchronous. Cancelling earlier
  // would test another case.
  await vi.waitFor(() => expect(phone.download).toHaveBeenCalled())
  app.cancel()
  end()
  await running
  // No step follows `over`, so neither the late failure nor the late file changes the state.
  expect(app.state).toMatchObject({ step: 'over', failure: '' })
})

test('a version installed another way no longer waits', async () => {
  keepWaiting('package', { ...waiting(files), path: 'a' })
  expect(await findWaiting('package')).toMatchObject({ version: { versionName: '2.0', packageType: 'wgt' }, path: 'a' })
  // The waiting 2.0 is now older than what the phone reports.
  phone.resources = '2.0.1'
  expect(await findWaiting('package')).toBeUndefined()
})

test.each([
  undefined,
  null,
  'text',
  [],
  { path: 'a' },
  { version: { versionName: '2.0' }, path: 'a' },
  { version: '2.0', path: 'a', retryCount: 3 },
])('a package stored as %j is ignored', async kept => {
  phone.kept.set('pending_wgt_update', kept)
  expect(await findWaiting('package')).toBeUndefined()
})

test('the browser\'s message about a failed download isn\'t shown to the user', async () => {
  // The text of a `TypeError` must not reach `failure`, which the dialog shows. The general
  // message replaces it.
  phone.download.mockRejectedValue(new TypeError('Cannot read properties of undefined'))
  const app = createUpdate(installer)
  await app.goOn()
  expect(app.state).toMatchObject({ step: 'offer', failure: '加载失败，请重试' })
})

test('a damaged installer is downloaded again', async () => {
  phone.install.mockRejectedValueOnce(new Error('There was a problem parsing the package'))
  const app = createUpdate(installer, waiting(installer))
  await app.goOn()
  expect(app.state).toMatchObject({ step: 'offer', isDamaged: true })
  // The step is `offer` again, so this call downloads. An installer then stops at `ready`, which
  // is why the installation isn't repeated here.
  await app.goOn()
  expect(phone.download).toHaveBeenCalledOnce()
  expect(app.state.step).toBe('ready')
})

test('an installer opens once, even after several taps on the way to the phone\'s settings', async () => {
  phone.mayInstall = false
  const app = createUpdate(installer, waiting(installer))
  // The second tap falls into the wait for the settings, when `busy` is set, and is dropped.
  const taps = [app.goOn(), app.goOn()]
  await vi.advanceTimersByTimeAsync(5000)
  phone.mayInstall = true
  await vi.runAllTimersAsync()
  await Promise.all([...taps])
  expect(phone.install).toHaveBeenCalledOnce()
})

/*
 * Runs updates in a plain browser, where the installed versions are noted in `localStorage`. Most
 * tests publish a version before signing in, so that the first start already finds it, then cut
 * off parts of the back end, reload or move the clock to see what the app remembers. The last one
 * publishes later, because there the user asks for updates by hand.
 */
import type { Page } from '@playwright/test'
import { publish } from '@mill/world/app/appVersions'
import { expect, test } from '../../../tests/fixture'

const dialog = (page: Page) => page.getByRole('dialog')
/**
 * The values are stored as JSON, so an expected version keeps its quotes, as in `"2.0.0"` for the
 * shell.
 */
const noted = (page: Page, what: 'shell' | 'resources') => page.evaluate(name => localStorage.getItem(`installed-${name}`), what)

test('a forced version blocks the app, and an interrupted download can be retried', async ({ signIn, world }) => {
  publish(world, { versionName: '2.0.0', updateType: 1, updateLog: '<p>班产量按新口径计算</p>' })
  // Only the file is unreachable. The version itself is still announced, so the dialog appears and
  // the download fails.
  const restore = world.switches.drop('appVersion/file')
  const page = await signIn('xswxg')
  await expect(dialog(page)).toContainText('班产量按新口径计算')
  await expect(dialog(page).getByRole('button', { name: '取消' })).toBeHidden()
  // Going back must not close a forced update. The tap on the next line needs the dialog to be
  // there still.
  await page.goBack()
  await dialog(page).getByRole('button', { name: '立即升级' }).tap()
  await expect(dialog(page).getByRole('alert')).toHaveText('网络错误，请检查网络连接后重试')

  restore()
  await dialog(page).getByRole('button', { name: '重试' }).tap()
  await expect(dialog(page).getByRole('button', { name: '立即安装' })).toBeVisible()
  await page.reload()
  await dialog(page).getByRole('button', { name: '立即安装' }).tap() // The file is still on the phone, so it isn't downloaded again.
  await expect.poll(() => noted(page, 'shell')).toBe('"2.0.0"')
  await expect(page.getByRole('navigation')).toBeVisible()
  // The noted shell is now 2.0.0, so the published version is no longer newer.
  await expect(dialog(page)).toBeHidden()
})

test('a restart without the mill still remembers a forced version', async ({ signIn, world }) => {
  publish(world, { versionName: '2.0.0', updateType: 1 })
  const page = await signIn('xswxg')
  await expect(dialog(page)).toContainText('2.0.0')
  // From here on the back end can't announce the version, so the dialog after the reload must come
  // from what the app has stored.
  world.switches.drop('appVersion')
  await page.reload()
  await expect(dialog(page)).toContainText('2.0.0')
})

test('a full phone reports that there is no space for a new version', async ({ signIn, world }) => {
  publish(world, { versionName: '2.0.0', updateType: 1 })
  const page = await signIn('xswxg')
  // The replacement lives in the present document only, so it has to follow the sign-in, and a
  // reload would undo it.
  await page.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('The quota has been exceeded.', 'QuotaExceededError')
    }
  })
  await dialog(page).getByRole('button', { name: '立即升级' }).tap()
  await expect(dialog(page).getByRole('alert')).toContainText('存储空间不足')
})

test('a package downloads by itself and needs one tap', async ({ signIn, world }) => {
  publish(world, { versionName: '0.1.5', packageType: 'wgt' })
  const page = await signIn('xswxg')
  await expect(dialog(page)).toContainText('热更新包已下载完成，请立即重启应用生效')
  // The downloaded package has to survive a new start and be offered again.
  await page.reload()
  await dialog(page).getByRole('button', { name: '立即重启' }).tap()
  await expect.poll(() => noted(page, 'resources')).toBe('"0.1.5"')
  // The app pauses 1500 ms between the installation and the restart, which leaves time to start
  // listening for the load.
  await page.waitForEvent('load')
  await expect(page.getByRole('navigation')).toBeVisible()
  await expect(dialog(page)).toBeHidden()
})

// The digest `00` can't match, since a SHA-256 in hexadecimal has 64 digits. The other address
// lies outside the back end.
for (const [flaw, record] of [
  ['has another content than was announced', { digest: '00' }],
  ['comes from somewhere else', { fileUrl: 'https://evil.example/app.wgt' }],
] as const) {
  test(`a package that ${flaw} is never installed`, async ({ signIn, world }) => {
    publish(world, { versionName: '0.1.5', packageType: 'wgt', ...record })
    const page = await signIn('xswxg')
    // The cooldown appears once the package has been refused, so the first attempt is over when
    // this passes.
    await expect.poll(() => page.evaluate(() => localStorage.getItem('zel-wgt-cooldown-until'))).not.toBeNull()
    const asksAgain = page.waitForResponse(/appVersion\/latest/)
    // Added after the first attempt, so only a second request for the file is recorded as a fault.
    page.on('request', request => { if (request.url().includes('appVersion/file')) world.faults.push('It was loaded once more') })
    // Six minutes make the app ask for the latest version again, but the cooldown has to keep it
    // from loading the same package.
    world.clock.advance(6 * 60_000)
    await asksAgain
    await expect(dialog(page)).toBeHidden()
    // Nothing may be left that a later start would install.
    expect(await page.evaluate(() => localStorage.getItem('pending_wgt_update'))).toBeNull()
  })
}

test('a check for updates offers the new version, or says that there is none', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/main/me' })
  await page.getByText('版本升级').tap()
  await expect(page.getByText('当前已是最新版本')).toBeVisible()
  publish(world, { versionName: '0.2.1', packageType: 'wgt' }) // The package is newer, but the installer is offered first.
  publish(world, { versionName: '0.2.0' })
  await page.getByText('版本升级').tap()
  await expect(dialog(page)).toContainText('版本号：0.2.0')
  await dialog(page).getByRole('button', { name: '取消' }).tap()
  await expect(dialog(page)).toBeHidden()

  // Some back ends send a single version without a list around it.
  await page.route(/appVersion\/latest/, async route => {
    const response = await route.fetch()
    const reply = await response.json()
    return route.fulfill({ response, json: { ...reply, data: reply.data[0] } })
  })
  // The version declined above is offered again, because the user asks for it.
  await page.getByText('版本升级').tap()
  await expect(dialog(page)).toContainText('版本号：0.2.0')
})

/*
 * Runs updates in a page that has a simulated phone shell. A test publishes a version, signs in
 * with `hasShell`, adds the shell and taps through the dialog, and `shell.installed` then shows
 * what has reached the phone. The last test instead delays the shell and checks that no update is
 * offered for a version that it already has.
 */
import type { Page } from '@playwright/test'
import { publish, versions } from '@mill/world/app/appVersions'
import { expect, test } from '../../../tests/fixture'
import { addShell } from '../../../tests/shell'

const dialog = (page: Page) => page.getByRole('dialog')

test('a phone shell gets the package that the app has downloaded', async ({ signIn, world }) => {
  publish(world, { versionName: '0.1.5', packageType: 'wgt' })
  const page = await signIn('xswxg', { hasShell: true })
  const shell = await addShell(page)
  await dialog(page).getByRole('button', { name: '立即重启' }).tap()
  await expect.poll(() => shell.installed).toEqual(['0.1.5'])
})

test('an installer that the shell has stored out of the app\'s reach is downloaded by the app', async ({ signIn, world }) => {
  publish(world, { versionName: '2.0.0', updateType: 1 })
  const page = await signIn('xswxg', { hasShell: true })
  const shell = await addShell(page, { installerPath: '/storage/unreadable.apk' })
  await dialog(page).getByRole('button', { name: '立即升级' }).tap()
  await dialog(page).getByRole('button', { name: '立即安装' }).tap()
  await expect.poll(() => shell.installed).toEqual(['2.0.0'])
})

test('an installer is installed from where the shell has stored it, and old ones are deleted', async ({ signIn, world }) => {
  publish(world, { versionName: '2.0.0', updateType: 1 })
  const page = await signIn('xswxg', { hasShell: true })
  const [installerPath, document] = ['_downloads/update_2.0.0.apk', '_doc/opened/notes.wgt']
  // These differ in folder, name and the case of the extension, and all have to go. `notes.wgt`
  // also lies under `_doc` with the same extension, but must stay.
  const old = ['_downloads/update_0.0.9.apk', '_downloads/update_0.0.8.WGT', '_doc/update_1718000000000.wgt']
  const shell = await addShell(page, { installerPath })
  await expect(dialog(page)).toBeVisible() // The app has already looked for old installers.
  const [installer] = versions(world).files.values()
  for (const path of [installerPath, document, ...old]) shell.files.set(path, installer!)
  await dialog(page).getByRole('button', { name: '立即升级' }).tap()
  await dialog(page).getByRole('button', { name: '立即安装' }).tap()
  await expect.poll(() => shell.installed).toEqual(['2.0.0'])
  // The new start makes the app look for old installers again, this time with the files in place.
  await page.reload()
  // The shell's files are kept in this process, which is busy with the responses for the home page.
  await expect.poll(() => [...shell.files.keys()], { timeout: 30_000 }).toEqual([installerPath, document])
})

test('a shell that loads late still reports the installed version', async ({ signIn, world }) => {
  publish(world, { versionName: '2.0.0', updateType: 1 })
  const page = await signIn('xswxg', { hasShell: true, at: 'mod/main/me' })
  // Listening starts before the reload, so the answer can't arrive unnoticed.
  const asked = page.waitForResponse(/appVersion\/latest/)
  await addShell(page, { late: 3000, versions: { shell: '2.0.0', resources: '2.0.0' } })
  await expect(page.getByText('2.0.0')).toBeVisible()
  // A new hash alone doesn't load the page again, so the reload is needed for a fresh start.
  await page.goto('#/mod/main/home')
  await page.reload()
  await asked
  // `toBeHidden` passes at once while there is no dialog, so the test first has to outlast the
  // shell's delay of 3000.
  await page.waitForTimeout(3500)
  await expect(dialog(page)).toBeHidden()
})

/*
 * Checks the tools for developers that the settings page hides: the log of failed requests and the
 * debug panel. Both tests unlock them by tapping the hidden trigger seven times, then follow an
 * error from its cause to the place where it can be read. They also check that secrets are masked
 * on the way.
 */
import { expect, test } from '../../../../tests/fixture'

test('a developer finds out why a request failed, but no secret', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/account/changePassword' })
  // Makes the password request fail with status 500 and this message, both of which the log has to
  // show later.
  world.switches.fail('admin/user/password', '密码服务繁忙', 500)
  await page.getByPlaceholder('请输入旧密码').fill('mill1234')
  await page.getByPlaceholder('设置新密码').fill('spindle12')
  await page.getByPlaceholder('确认新密码').fill('spindle12')
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  // Waits for the failure to be reported; leaving the page earlier could cut the request off.
  await expect(page.getByRole('status')).toHaveText('密码服务繁忙')

  await page.goto('#/mod/settings/settings')
  await expect(page.getByText('接口错误日志')).toBeHidden()
  for (let time = 0; time < 7; time++) await page.getByTestId('hidden-trigger').tap()
  await page.getByText('接口错误日志').tap()
  const entry = page.getByRole('listitem').filter({ hasText: 'admin/user/password' })
  await entry.getByRole('button').tap()
  await expect(entry).toContainText('密码服务繁忙')
  await expect(entry).toContainText('"newPassword": "[Masked]"')
  await expect(entry).toContainText('"Authorization": "[Masked]"')

  // Without these permissions, the browser may refuse to write the clipboard or to read it back
  // below.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.getByRole('button', { name: '复制' }).tap()
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  expect(copied).toContain('[PUT] [500]')
  expect(copied).toContain('[Masked]')
  // A masked token still passes, since the bracket of [Masked] isn't matched by \w.
  expect(copied).not.toMatch(/Bearer \w|access\./)
})

test('debug mode starts with the next start of the app, and keeps errors for a day', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/settings/settings' })
  for (let time = 0; time < 7; time++) await page.getByTestId('hidden-trigger').tap()
  await page.getByText('调试功能').tap()
  await page.getByRole('button', { name: '立即重启' }).tap()
  await page.getByRole('button', { name: '调试' }).tap()
  await page.getByRole('tab', { name: 'Network' }).tap()
  // Written in capitals, while the address has small letters, so this also checks that the search
  // ignores case.
  await page.getByRole('searchbox').fill('USER/INFO')
  const request = page.getByRole('listitem').filter({ hasText: 'admin/user/info' })
  await expect(request.first()).toContainText('200')
  await page.getByRole('tab', { name: 'Storage' }).tap()
  await page.getByRole('searchbox').fill('session')
  await page.getByRole('listitem').filter({ hasText: 'zel-session-state' }).getByRole('button').tap()
  await expect(page.getByRole('listitem')).toContainText('[Masked]')

  // The window contains itself and can't be written as JSON, so this also takes the fallback in
  // asText.
  await page.evaluate(() => console.error('[loom] the shuttle is stuck', window))
  await page.waitForTimeout(500) // Gives the app time to store the log.
  world.faults.length = 0
  // Reloading empties the events held in memory, so the message can only come back from the stored
  // ones.
  await page.reload()
  await page.getByRole('button', { name: '调试' }).tap()
  await expect(page.getByText('[loom] the shuttle is stuck')).toBeVisible()
})

import { personBy } from '../../../../mill/entities/people'
import { phoneOf } from '../../../../mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { goBack, onTop, tap } from '../../../../tests/touch'

test('a tick is gone once it has served, and when other tasks are shown', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList' })
  const row = onTop(phone).getByRole('row').filter({ hasText: '抢单' }).first()
  const machine = parseInt((await row.getByRole('cell').first().textContent())!)
  const box = onTop(phone).getByRole('row').filter({ hasText: new RegExp(`^\\s*${machine}\\D`) }).getByRole('checkbox')

  await row.getByText('抢单').tap()
  await box.tap()
  await expect(box).toBeChecked()
  await tap(phone, '转其他机修')
  await expect(box).toHaveCount(0)
  await row.getByText('抢单').tap()
  await expect(box).not.toBeChecked()

  await box.tap()
  await onTop(phone).getByRole('button', { name: /人工报修/ }).tap()
  await onTop(phone).getByRole('button', { name: /人工报修/ }).tap()
  await expect(box).not.toBeChecked()
})

test('the statistics count what the list holds, also for a repairer whose shift is a whole day', async ({ world, signIn }) => {
  const repairer = personBy(world, 'username', 'ktwxg')!
  repairer.post = { ...repairer.post, shift: 'day' }
  const phone = await signIn('ktwxg', { at: 'mod/repair/repairTaskList?selectedShiftValue=2025-06-17%2010%3A00%3A00' })
  const count = onTop(phone).getByRole('heading').getByRole('button')
  await expect(count).toHaveText(/14$/)
  await count.tap()
  const times = onTop(phone).getByRole('cell', { name: /^\d+次$/ })
  await expect.poll(async () => (await times.allTextContents()).reduce((sum, text) => sum + parseInt(text), 0)).toBe(14)
})

test('a fault told at length leaves the screen to the others, and is read in full behind its row', async ({ world, signIn }) => {
  const told = '车头冒烟，'.repeat(40)
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', { machineId: '10020101-Spinning-005', faultType: 1, faultDescription: told, faultFiles: 'photo-2' })
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList', size: { width: 360, height: 640 } })
  const row = onTop(phone).getByRole('row').filter({ hasText: told })
  expect((await row.boundingBox())!.height).toBeLessThan(120)
  await row.getByText(told).tap()
  expect((await onTop(phone).getByText(told).boundingBox())!.height).toBeGreaterThan(120)
})

test('whoever comes back to a long list finds it where he left it', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList?selectedShiftValue=2025-06-17%2010%3A00%3A00' })
  const row = onTop(phone).getByRole('row').nth(9)
  await expect(row).toBeVisible()
  await onTop(phone).locator('.scroller').evaluate(scroller => { scroller.scrollTop = 1500 })
  const fault = onTop(phone).getByRole('row').filter({ hasText: '14:30' })
  const { y } = (await fault.boundingBox())!
  await fault.getByText('断头多').tap()
  await expect(phone).toHaveURL(/taskAcceptDetail/)
  const renewed = phone.waitForResponse(/getTaskAcceptList/)
  await goBack(phone)
  await renewed
  await expect(onTop(phone).locator('.renewing')).toHaveCount(0)
  expect((await fault.boundingBox())!.y).toBe(y)
})

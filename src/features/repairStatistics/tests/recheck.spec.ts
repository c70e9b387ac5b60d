/*
 * Plays the recheck of repairs in a browser: selecting tasks, giving a verdict, and confirming it
 * in a dialog. Several tests use two phones in one world, so that a colleague changes tasks which
 * the first foreman has already selected. The order of taps and confirmations creates these
 * conflicts, and the number in the title serves as the sign that a list has caught up. Expected
 * numbers are relative to those read at the start.
 */
import type { Page } from '@playwright/test'
import { people } from '@mill/world/people/people'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, message, onTop, tap } from '../../../../tests/touch'

const recheckList = 'mod/WXGDZ/repair/recheckList'

const title = (phone: Page) => onTop(phone).getByRole('heading', { level: 1 })
const checkBoxes = (phone: Page) => onTop(phone).getByRole('checkbox')
const ticked = (phone: Page) => onTop(phone).getByRole('checkbox', { checked: true })
/**
 * Needs a digit directly before the label, with 个 and a space optional, as in "12个 月待复核".
 */
const tile = (phone: Page, label: string) => onTop(phone).getByRole('button', { name: new RegExp(`\\d个? ?${label}$`) })
const figure = async (phone: Page, label: string) => parseInt((await tile(phone, label).textContent())!)

test('a foreman rejects two repairs together and accepts a third, and the home page, both lists and the tasks agree', async ({
  signIn,
}) => {
  const phone = await signIn('xsgdz')
  // Both figures are read before anything changes; all later numbers are offsets from them.
  const [waiting, failed] = [await figure(phone, '月待复核'), await figure(phone, '复核未通过')]

  await tile(phone, '月待复核').tap()
  // The non-digit in front makes the number exact: 12 must not match a title that ends in 112.
  await expect(title(phone)).toHaveText(new RegExp(`\\D${waiting}$`))
  await tap(phone, '没有修好')
  await expect(message(phone)).toHaveText('请先选择任务')

  const machines = onTop(phone).getByRole('row').getByRole('cell').filter({ has: phone.getByRole('checkbox') })
  const first = (await machines.first().textContent())!.trim()
  await machines.first().tap()
  // Neither text may contain the other, or the search for the second machine would also show the
  // first.
  const other = (await machines.allTextContents()).map(text => text.trim()).find(text => !first.includes(text) && !text.includes(first))!
  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill(other)
  // The search hides the ticked row without deselecting it, which is why the dialog below speaks
  // of 2 tasks and names the first machine.
  await expect(ticked(phone)).toHaveCount(0)
  await checkBoxes(phone).first().tap()
  await tap(phone, '没有修好')
  await expect(phone.getByRole('dialog').getByRole('heading')).toHaveText('确认没有修好？')
  await expect(phone.getByRole('dialog')).toContainText(new RegExp(`2 个任务没有修好？\\s机台：.*${first}`))
  await answer(phone, '确定')
  await goBack(phone)
  await expect(title(phone)).toHaveText(new RegExp(`\\D${waiting - 2}$`))
  await expect(ticked(phone)).toHaveCount(0)

  // Row 0 is the header, so this is the sixth task. A tap on its second cell selects it just as
  // the checkbox would.
  await onTop(phone).getByRole('row').nth(6).getByRole('cell').nth(1).tap()
  await tap(phone, '复核修好')
  await answer(phone, '确定')
  await expect(title(phone)).toHaveText(new RegExp(`\\D${waiting - 3}$`))

  await goBack(phone)
  // `figure` reads only once, so polling covers the time that the home page takes to refresh.
  await expect.poll(() => figure(phone, '月待复核')).toBe(waiting - 3)
  await expect.poll(() => figure(phone, '复核未通过')).toBe(failed + 2)
  await tile(phone, '复核未通过').tap()
  await expect(title(phone)).toHaveText(new RegExp(`\\D${failed + 2}$`))
  // Two lists lie between the home page and the task, so the first row is tapped in each.
  await onTop(phone).getByRole('row').nth(1).tap()
  await onTop(phone).getByRole('row').nth(1).tap()
  await expect(onTop(phone).getByText('复核不通过')).toBeVisible()
})

test('repairs that a colleague has rechecked leave the selection with their results, and the others stay', async ({ world, signIn }) => {
  const [phone, colleague] = [await signIn('xsgdz', { at: recheckList }), await signIn('xswxdz', { at: recheckList })]
  for (const place of [0, 1, 2]) await checkBoxes(phone).nth(place).tap()
  // Removes the text in front of the number, which `parseInt` couldn't skip.
  const waiting = parseInt((await title(phone).textContent())!.replace(/\D+/, ''))
  // `done` is 0 and then 1, so the colleague's title drops to `waiting - 1` and then `waiting -
  // 2`.
  for (const [done, verdict] of ['复核修好', '没有修好'].entries()) {
    await checkBoxes(colleague).first().tap()
    await tap(colleague, verdict)
    await answer(colleague, '确定')
    // Must settle before the next round, because `first()` would otherwise still find the repair
    // just rechecked.
    await expect(title(colleague)).toHaveText(new RegExp(`\\D${waiting - done - 1}$`))
  }

  await tap(phone, '复核修好')
  await answer(phone, '确定')
  const { name } = phoneOf(world, 'xswxdz').person
  for (const result of ['复核通过', '复核不通过']) await expect(phone.getByRole('dialog')).toContainText(`${name}：${result}`)
  await answer(phone, '先看看')
  // Three were selected and two had been rechecked, so one stays ticked and can be sent again.
  await expect(ticked(phone)).toHaveCount(1)
  await tap(phone, '复核修好')
  await answer(phone, '确定')
  await expect(message(phone)).toHaveText('复核成功')
  // Two repairs by the colleague and one by this foreman.
  await expect(title(phone)).toHaveText(new RegExp(`\\D${waiting - 3}$`))
})

test('before several repairs pass, the foreman reads which of them their reporters have just marked as false', async ({ world, signIn }) => {
  const phone = await signIn('xsgdz', { at: recheckList })
  interface Task { taskId: string, createName?: string, evaluateStatus?: number, mechanicCompleteTime: string }
  const { taskList } = await phoneOf(world, 'xsgdz').get<{ taskList: Task[] }>(
    'admin/mesMaintenanceTask/getMonthRecheckTaskList', { yearMonth: '2025-06' })
  // Puts the tasks in the order of the page, latest completion first, and keeps ten, so that
  // positions in `shown` are also positions of checkboxes.
  const shown = taskList.sort((one, other) => other.mechanicCompleteTime.localeCompare(one.mechanicCompleteTime)).slice(0, 10)
  // `== null` accepts both null and undefined: the task must not have been evaluated yet.
  const { taskId, createName } = shown.find(task => task.createName && task.evaluateStatus == null)!
  for (const place of shown.keys()) await checkBoxes(phone).nth(place).tap()
  const reporter = people(world).find(({ name }) => name === createName)!
  // Comes after the selection, so the page still holds the old state when the foreman confirms.
  await phoneOf(world, reporter.username).post('admin/mesMaintenanceTask/evaluate', { taskId, evaluateStatus: 9, evaluateFiles: '1' })
  await tap(phone, '复核修好')
  await answer(phone, '确定')
  await expect(phone.getByRole('dialog')).toContainText(/同事刚刚改过.+虚假修复/)
})

test('a foreman reads the results one a line if a colleague has rechecked all selected repairs', async ({ signIn }) => {
  const [phone, colleague] = [await signIn('xsgdz', { at: recheckList }), await signIn('xswxdz', { at: recheckList })]
  // Both dialogs are open before either is confirmed, so the second confirmation meets repairs
  // that are already rechecked.
  for (const one of [phone, colleague]) {
    for (const place of [0, 1]) await checkBoxes(one).nth(place).tap()
    await tap(one, '没有修好')
  }
  await answer(colleague, '确定')
  await expect(ticked(colleague)).toHaveCount(0)
  await answer(phone, '确定')
  await expect(message(phone)).toContainText('复核不通过')
  // `innerText` keeps the line breaks as rendered, so two repairs give two lines.
  expect((await message(phone).innerText()).split('\n')).toHaveLength(2)
})

test('a user without the right to recheck reads so, and keeps the selection until the month changes', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: recheckList })
  for (const place of [0, 1]) await checkBoxes(phone).nth(place).tap()
  await tap(phone, '没有修好')
  await answer(phone, '确定')
  await expect(message(phone)).toHaveText('操作失败：您没有复核权限')
  // A refused request must not cost the user the selection.
  await expect(ticked(phone)).toHaveCount(2)

  // Goes to May and back to June, so the same repairs are on show again, but unticked.
  for (const month of ['2025年5月', '2025年6月']) {
    await onTop(phone).locator('header [aria-haspopup]').tap()
    await answer(phone, month)
  }
  // Without this wait, a list that is still loading would pass the next check.
  await expect(checkBoxes(phone)).not.toHaveCount(0)
  await expect(ticked(phone)).toHaveCount(0)
})

test('a machine is found by the number in the list', async ({ signIn }) => {
  const phone = await signIn('eleforeman', { at: recheckList })
  // Looks for numbers such as 12A; the search below uses 12a to show that case doesn't matter.
  const lettered = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell', { name: /^\d+[A-Z]$/ }) })
  const number = await lettered.first().getByRole('cell').first().textContent()
  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill(number!.trim().toLowerCase())
  await expect(lettered.first()).toContainText(number!)
})

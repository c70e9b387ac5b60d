/*
 * Drives the team pages as two leaders: one filters a staff list by process and by search and then
 * opens the rewards, the other opens the tasks behind the repair counts. The expected total is
 * requested from the same world that the pages use, so the test needs no fixed number.
 */
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { goBack, onTop, tap } from '../../../../tests/touch'

const staff = 'mod/YZBZ/leader/staffList'

test('a leader finds all people of the team, or those of one process', async ({ world, signIn }) => {
  const { subCount } = await phoneOf(world, 'yzbz').get<{ subCount: number }>('mesmultidata/organization/YZBZ/subordinate/count')
  const phone = await signIn('yzbz', { at: staff })
  const tab = (name: string) => onTop(phone).getByRole('tab', { name })
  // `nth(1)` counts across the cells of all rows, so this is the second cell of the table: the job
  // of the first person.
  const jobs = onTop(phone).getByRole('row').getByRole('cell').nth(1)
  await expect(tab('全部')).toHaveText(`全部${subCount}`)
  await expect(tab('细纱')).toHaveAttribute('aria-selected', 'true')

  await tab('络筒').tap()
  await expect(jobs).toContainText('自络')
  // A second tap on the chosen process clears the choice, which brings back the tab for all
  // people.
  await tab('络筒').tap()
  await expect(tab('全部')).toHaveAttribute('aria-selected', 'true')

  const winder = onTop(phone).getByRole('row').nth(1)
  await tab('络筒').tap()
  // The code belongs to a person listed under 络筒, but the search starts from 细纱, so it has to
  // reach beyond the chosen tab.
  const workCode = /\d{6}/.exec(await winder.innerText())![0]
  await tab('细纱').tap()
  await onTop(phone).getByRole('button', { name: '搜索' }).tap()
  await onTop(phone).getByPlaceholder('搜索工号或姓名').fill(workCode)
  await expect(winder).toContainText(workCode)
  await goBack(phone)

  await tap(phone, '奖励与核减')
  await expect(onTop(phone).getByRole('cell', { name: /^[+-]\d+$/ }).first()).toBeVisible()
})

test('a foreman finds the tasks behind the grabbed and finished repairs of each worker', async ({ signIn }) => {
  const phone = await signIn('xsgdz', { at: 'mod/WXGDZ/leader/staffList' })
  // A single digit from 1 to 9 skips rows that have nothing but zeros to open.
  const worker = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell', { name: /^[1-9]$/ }) }).first()
  for (const [column, title] of [[1, '抢单数'], [2, '修好数']] as const) {
    const count = await worker.getByRole('cell').nth(column).textContent()
    await worker.getByRole('cell').nth(column).tap()
    await expect(onTop(phone).getByRole('heading')).toHaveText(`${title} ${count}`)
    // The header is a row too: a count of 3 gives 4 rows.
    await expect(onTop(phone).getByRole('row')).toHaveCount(Number(count) + 1)
    await goBack(phone)
  }
})

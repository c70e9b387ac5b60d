/*
 * Checks in a browser that the numbers on cards, tabs, filters and statistics agree with the tasks
 * listed behind them. `countOf` reads the number at the end of a tab or filter, and `rows` counts
 * table rows including the header, hence the repeated `+ 1`. Most tests open a list at an address
 * that fixes the shift. The later ones change the world before sign-in, with a slow or dropped
 * request or a later clock, because the page has to start under that condition.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { goBack, homeCard, onTop, tap } from '../../../../tests/touch'

/**
 * Finds tabs and toggle buttons alike. The wait for a final digit is needed because the label may
 * appear before its number, and `exec` would then return null.
 */
async function countOf(phone: Page, name: string) {
  const tab = onTop(phone).locator('[role=tab], [aria-pressed]').filter({ hasText: name })
  await expect(tab).toHaveText(/\d$/)
  return Number(/\d+$/.exec((await tab.textContent())!)![0])
}
const rows = (phone: Page) => onTop(phone).getByRole('row')
const title = (phone: Page) => onTop(phone).getByRole('heading', { level: 1 })

for (const [user, figures] of [
  ['yzbz', ['报修总数', '人工报修数', '机器报警数', '待抢单', '维修中', '维修好']],
  ['yqz', ['报修总数', '维修中']],
] as const)
  test(`every figure of the repair card of ${user} opens the tasks behind it`, async ({ signIn }) => {
    const phone = await signIn(user)
    const card = await homeCard(phone, `HomeRepairStatistics/${user.toUpperCase()}`)
    for (const name of figures) {
      // The park manager's card has a row for each figure, with a cell for each mill.
      const figure = user === 'yqz' ? card.getByRole('row').filter({ hasText: name }) : card.getByRole('button', { name: new RegExp(`\\d ?${name}$`) })
      await expect(figure).toHaveText(/\d/)
      // Yields one number for each mill, or a single one for a card of one mill. Cells without
      // digits add nothing.
      const counts = (user === 'yqz' ? await figure.getByRole('cell').allTextContents() : [(await figure.textContent())!])
        .flatMap(text => text.match(/\d+/g)?.map(Number) ?? [])
      await figure.tap()
      // Counts of 5 and 7 in two mills must open a list titled with 12.
      await expect(title(phone)).toContainText(String(counts.reduce((sum, count) => sum + count)))
      for (const [place, count] of counts.entries()) {
        if (counts.length > 1) {
          // The mill tabs are matched to the cells by position, so both must have the same order.
          const mill = onTop(phone).getByRole('tab', { name: '厂' }).nth(place)
          await expect(mill).toContainText(String(count))
          await mill.tap()
        }
        // The lookahead drops the mill tabs, which contain 厂, and the final digit keeps only tabs
        // with a count.
        const processes = onTop(phone).getByRole('tab').filter({ hasText: /^(?!.*厂).*\d$/ })
        const each = (await processes.allTextContents()).map(text => Number(/\d+$/.exec(text)![0]))
        // The tabs of the processes must add up to the mill's count, so no task is lost or counted
        // twice.
        expect(each.reduce((sum, count) => sum + count)).toBe(count)
      }
      // The next figure is on the home page, so the list has to be left first.
      await goBack(phone)
    }
  })

for (const [user, list] of [['yzbz', 'YZBZ'], ['yqz', 'YQZ'], ['eleforeman', 'DQGDZ']] as const)
  test(`the statistics of a list match its tasks, and a row shows the whole task (${user})`, async ({ signIn }) => {
    const phone = await signIn(user, { at: `mod/${list}/repair/repairTotalList?selectedShiftValue=2025-06-17%2010%3A00%3A00` })
    await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText('06-17 早')
    for (const [process, kind] of [['细纱', '人工报修'], ['络筒', '机器报警']] as const) {
      await onTop(phone).getByRole('tab', { name: process }).tap()
      await onTop(phone).getByRole('button', { name: kind }).tap()
      const count = await countOf(phone, kind)
      // The header is a row too.
      await expect(rows(phone)).toHaveCount(count + 1)

      await tap(phone, '统计分析')
      await expect(title(phone)).toContainText(process)
      const times = onTop(phone).getByRole('cell', { name: /^\d+ ?次$/ })
      // The statistics group the tasks, so their "3 次" cells must add up to the list's count.
      // Polling allows for loading, and the initial 0 for a table that is still empty.
      await expect.poll(async () => (await times.allTextContents()).reduce((sum, text) => sum + parseInt(text), 0)).toBe(count)
      await goBack(phone)
    }

    const row = rows(phone).nth(1)
    // Picks a cell by its form, three or more characters without a digit, which passes over times
    // and machine numbers.
    const description = (await row.getByRole('cell').allTextContents()).find(text => /^[^\d]{3,}$/.test(text))
    await row.getByRole('cell').nth(2).tap()
    await expect(title(phone)).toHaveText(/详情/)
    await expect(onTop(phone).getByText(description!)).toBeVisible()
  })

test('the tab of several processes names the process of each machine', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/YZBZ/repair/repairTotalList?selectedShiftValue=2025-06-17%2010%3A00%3A00' })
  const process = onTop(phone).getByRole('columnheader', { name: '工序' })
  // This tab gathers several processes, so the table needs the extra column; a tab of one process
  // doesn't.
  await onTop(phone).getByRole('tab', { name: '其他' }).tap()
  await expect(process).toBeVisible()
  await onTop(phone).getByRole('tab', { name: '细纱' }).tap()
  await expect(process).toBeHidden()
})

test('a search counts its results in every process, and an empty one includes everything', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/YZBZ/repair/manualRepairList' })
  const others = rows(phone).filter({ has: phone.getByRole('cell'), hasNotText: '断头多' })
  // Proves that there are other rows to filter out; otherwise the zero after the search would mean
  // nothing.
  await expect(others).not.toHaveCount(0)
  await tap(phone, '搜索')
  const search = onTop(phone).getByRole('searchbox')
  await search.fill('断头多')
  await tap(phone, '搜索')
  await expect(others).toHaveCount(0)
  // The number on the tab must follow the search and not stay at the full count.
  await expect(rows(phone)).toHaveCount(await countOf(phone, '细纱') + 1)
  await search.fill('')
  await expect(others).not.toHaveCount(0)
})

test('a park counts no tasks before its mills have loaded', async ({ world, signIn }) => {
  // Holds back the list of mills, so that the tasks can arrive first. `countOf` takes the first
  // number that appears, so a premature 0 would fail the test.
  world.switches.delay(1500, 'getParkAndFactoryList')
  const phone = await signIn('yqz', { at: 'mod/YQZ/repair/repairTotalList' })
  expect(await countOf(phone, '人工报修')).toBeGreaterThan(0)
})

test('a task under repair is either with the mechanics or with the electricians, and each list has its own choice', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/YZBZ/repair/repairingList' })
  for (const kind of ['人工报修', '机器报警']) {
    await onTop(phone).getByRole('button', { name: kind }).tap()
    const parts = [await countOf(phone, '机修维修中'), await countOf(phone, '电气维修中')]
    expect(parts[0]! + parts[1]!).toBe(await countOf(phone, kind))
    // Checked before the tap below: choosing the electricians for manual repairs must not carry
    // over to the alarms.
    await expect(onTop(phone).getByRole('button', { name: '机修维修中' })).toHaveAttribute('aria-pressed', 'true')
    await onTop(phone).getByRole('button', { name: '电气维修中' }).tap()
  }
})

test('the foreman of the electricians grabs a machine\'s task and hands it on, also if the processes can\'t be loaded', async ({
  world,
  signIn,
}) => {
  // Set before sign-in, so the app never receives the processes.
  world.switches.drop('AppWorkProcedures')
  const phone = await signIn('eleforeman')
  await phone.locator('[data-section^=HomeRepairOrder] footer').getByRole('button', { name: '更多' }).tap()
  await onTop(phone).getByRole('button', { name: '机器报警' }).tap()
  const task = rows(phone).filter({ hasText: '抢单' }).first()
  // Machine and time are read before grabbing, because `task` stops matching once its button is
  // gone. `grabbed` then finds the same row by these two texts.
  const machine = await task.getByRole('cell').nth(2).textContent()
  const time = await task.getByRole('cell').nth(3).textContent()
  const grabbed = rows(phone).filter({ hasText: machine! }).filter({ hasText: time! })

  await task.getByText('抢单').tap()
  await expect(grabbed).toContainText('维修中')
  await grabbed.getByRole('checkbox').tap()
  // Switching to the other kind and back takes the row out of the table for a moment.
  await onTop(phone).getByRole('button', { name: '人工报修' }).tap()
  await onTop(phone).getByRole('button', { name: '机器报警' }).tap()
  // The filter has hidden the row in the meantime, so the row is no longer selected.
  await expect(grabbed.getByRole('checkbox')).not.toBeChecked()
  await grabbed.getByRole('checkbox').tap()
  await tap(phone, '转其他电气')
  // After the task is handed on, it can be grabbed again.
  await expect(grabbed).toContainText('抢单')
})

test('the electricians\' open tasks stay in the foreman\'s list after the change of shifts, but the new shift doesn\'t count them', async ({
  world,
  signIn,
}) => {
  // Seven minutes into the shift that began at 22:00, and before sign-in, so the page opens with
  // the new shift.
  world.clock.set('2025-06-18 22:07:00')
  const phone = await signIn('eleforeman', { at: 'mod/DQGDZ/repair/repairTotalList' })
  await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText('06-18 晚')
  await onTop(phone).getByRole('button', { name: '机器报警' }).tap()
  // Rows of the earlier shift carry its label, here 06-18 早.
  await expect(rows(phone).filter({ hasText: '06-18 早' })).not.toHaveCount(0)
  await expect(onTop(phone).getByRole('heading')).toHaveText(`报修总数 ${await countOf(phone, '全部')}`)
  // The rows include those of the earlier shift, so the number on this filter has to include them
  // as well.
  await expect(rows(phone)).toHaveCount(await countOf(phone, '机器报警') + 1)
})

/*
 * Drives the app as signed-in users and compares what different places show: a total with the rows
 * behind it, the logs of two roles, two cards with the same frames. Most expected figures are read
 * from the screen first, so they need not be fixed here. The last test makes a request fail on
 * purpose and checks that the rows already shown survive it.
 */
import { expect, test } from '../../../../tests/fixture'
import { onTop, tap } from '../../../../tests/touch'

test('the alarms of a shift can be counted and searched, and lead to the number of each alarm', async ({ signIn }) => {
  const phone = await signIn('xsdcg')
  const card = phone.locator('[data-section=HomeAlarmList]')
  // An alarm that lasts stands first, with a red edge.
  await expect(card.getByRole('row').nth(1)).toContainText('否')
  // Row 0 holds the headings, so `nth(1)` is the first alarm.
  await expect(card.getByRole('row').nth(1)).toHaveClass(/alarmed/)
  const alarm = (await card.getByRole('row').nth(1).getByRole('cell').nth(1).textContent())!
  await card.getByRole('button', { name: '更多' }).tap()

  const rows = onTop(phone).getByRole('row')
  const title = onTop(phone).getByRole('button', { name: /^机器报警 \d+$/ })
  // Read before the search, because the end of the test compares the title and the sum of the
  // statistics with it. "机器报警 12" gives 12.
  const all = Number(/\d+/.exec((await title.textContent())!)![0])
  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill(alarm)
  await onTop(phone).getByRole('searchbox').press('Enter')
  // The one row without the searched name is the heading row, so every alarm left matches.
  await expect(rows.filter({ hasNotText: alarm })).toHaveCount(1)
  await tap(phone, '返回')
  await expect(title).toHaveText(`机器报警 ${all}`)

  await title.tap()
  await expect(onTop(phone).getByRole('heading')).toHaveText('机器报警统计')
  // `allTextContents` does not wait for rows, so the first one must be visible before the counts
  // are read.
  await expect(rows.nth(1)).toBeVisible()
  const counts = await rows.locator('[role=cell]:nth-child(3)').allTextContents()
  expect(counts.reduce((sum, count) => sum + Number(count), 0)).toBe(all)
})

test('an alarm for a repair worker is in the operator\'s log, and machines that share a number differ by a letter', async ({
  signIn,
}) => {
  const [repairer, operator, opener] = [
    await signIn('xswxg', { at: 'mod/alarm/alarmHistoryList' }),
    await signIn('xsdcg', { at: 'mod/alarm/alarmHistoryList' }),
    await signIn('qhdcg'),
  ]
  const alarm = onTop(repairer).getByRole('row').nth(1)
  await expect(alarm).toBeVisible()
  const [machine, name, time] = await alarm.getByRole('cell').allTextContents()
  // The text of a row is that of its cells without gaps, so the three joined texts find the same
  // alarm in the other log.
  await expect(onTop(operator).getByRole('row').filter({ hasText: `${machine}${name}${time}` })).toHaveCount(1)
  await expect(opener.locator('[data-section=HomeAlarmList]').getByRole('row').nth(1).getByRole('cell').first()).toHaveText(/^\d+\D$/)
})

test('both cards of a roving operator show the same stops', async ({ signIn }) => {
  const phone = await signIn('csdcg')
  // Maps the name in the first cell of each row to the text in the cell at `place`, counted from
  // 0. Rows without cells, such as headings, are left out.
  const stopsIn = async (section: string, place: number) => {
    const rows = phone.locator(`[data-section="${section}"]`).getByRole('row').filter({ has: phone.getByRole('cell') })
    await expect(rows.first()).toBeVisible()
    const cells = await Promise.all((await rows.all()).map(row => row.getByRole('cell').allTextContents()))
    return new Map(cells.map(row => [row[0], row[place]]))
  }
  const stand = phone.locator('[data-section=HomeGrandstand]')
  await stand.scrollIntoViewIfNeeded()
  const own = await stopsIn('HomeGrandstand', 3)
  await phone.locator('[data-section="mod/rovingBreak/home"]').scrollIntoViewIfNeeded()
  const all = await stopsIn('mod/rovingBreak/home', 1)
  const both = [...own.keys()].filter(frame => all.has(frame))
  // Without a shared frame the loop below would compare nothing and pass.
  expect(both).not.toHaveLength(0)
  for (const frame of both) expect(all.get(frame)).toBe(own.get(frame))
})

test('alarms stay in view while the back end sorts them', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/alarm/alarmHistoryList' })
  const [row, again] = [onTop(phone).getByRole('row').nth(1), onTop(phone).getByRole('button', { name: '重试' })]
  await expect(row).toBeVisible()
  // `mend` ends the failure. It is called only after the old row was seen next to the retry
  // button.
  const mend = world.switches.fail('hisList')
  await onTop(phone).getByRole('columnheader', { name: '报警' }).tap()
  await expect(again).toBeVisible()
  await expect(row).toBeVisible()
  mend()
  // The wait starts before the tap, as a request sent earlier than the wait would be missed.
  const sorted = phone.waitForRequest(/hisList.*ascs=alarmName/)
  await again.tap()
  await sorted
  await expect(again).toHaveCount(0)
})

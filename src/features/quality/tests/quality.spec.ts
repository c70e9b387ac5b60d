/*
 * Opens the quality pages as different users and checks that they agree with each other. Most
 * expected values are read from one page, or from the back end, and then looked for on another, so
 * the tests depend little on fixed figures. The last tests use `world.switches` to delay or change
 * answers of the back end.
 */
import type { Locator, Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, onTop } from '../../../../tests/touch'

/**
 * Requiring a cell leaves out heading rows, which contain only column headers.
 */
const rows = (part: Locator) => part.getByRole('row').filter({ has: part.page().getByRole('cell') })
/**
 * `allTextContents` doesn't wait for anything, so the row must be visible first.
 */
async function cells(row: Locator) {
  await expect(row).toBeVisible()
  return row.getByRole('cell').allTextContents()
}
/**
 * Rounding to hundredths removes floating-point noise: 0.1 + 0.2 gives 0.3 and not
 * 0.30000000000000004.
 */
const sum = (figures: readonly string[]) => Math.round(figures.reduce((total, figure) => total + Number(figure), 0) * 100) / 100

/**
 * `all()` returns the rows present at that moment, hence the wait for the first one. `place`
 * counts from 0.
 */
async function column(phone: Page, place: number) {
  await expect(rows(onTop(phone)).first()).toBeVisible()
  return (await Promise.all((await rows(onTop(phone)).all()).map(cells))).map(row => row[place]!)
}

test('a coach follows the worst winding machine down to its defects and spindles', async ({ signIn }) => {
  const phone = await signIn('zlcoach')
  const card = await homeCard(phone, 'mod/quality/home')
  // The winding table starts with the order "yf desc", so its first row has the most cuts.
  const worst = rows(card).first()
  const [machine, cuts] = await cells(worst)
  await worst.getByRole('cell', { name: cuts!, exact: true }).tap()
  await expect(onTop(phone).getByText(`${machine} #`)).toBeVisible()
  // The rates of the single kinds of defects must add up to the figure that was tapped.
  expect(sum(await column(phone, 3))).toBe(Number(cuts))
  await goBack(phone)

  // Two or three spindles make a list that is short but has more than one row to compare.
  const troubled = rows(card).filter({ has: phone.getByRole('cell').last().filter({ hasText: /^[23]$/ }) }).first()
  const [winder, , , , , spindles] = await cells(troubled)
  await troubled.getByRole('cell').last().tap()
  const numbers = await column(phone, 1)
  expect(numbers).toHaveLength(Number(spindles))

  const operator = await signIn('zldcg', { at: 'mod/ZLDCG/single/singleAbnormalList?planStartTimeX=2025-06-17%2022%3A00%3A00' })
  await expect(rows(onTop(operator)).first()).toBeVisible()
  // Every spindle on the coach's list must also be on the operator's list, on the same machine. It
  // may appear there several times, so the check only excludes a count of 0.
  for (const number of numbers)
    await expect(
      rows(onTop(operator))
        .filter({ has: operator.getByText(winder!, { exact: true }) })
        .filter({ has: operator.getByText(number, { exact: true }) }),
    ).not.toHaveCount(0)

  const leader = await signIn('yqz')
  const ofPark = await homeCard(leader, 'mod/quality/home')
  // The texts of neighbouring cells follow each other without a space, so machine and cuts are
  // matched as one string.
  await expect(rows(ofPark).first()).toContainText(`${machine}${cuts}`)
  await ofPark.getByRole('tab', { name: '纺二厂' }).tap()
  await expect(rows(ofPark).first()).not.toContainText(`${machine}${cuts}`)
})

test('the laboratory and the coach of carding read the same evenness', async ({ world, signIn }) => {
  const phone = await signIn('syy')
  const card = await homeCard(phone, 'HomeQualityReport')
  await card.getByRole('button', { name: '细纱' }).tap()
  await answer(phone, '梳棉')
  await card.getByRole('tab', { name: '条干报告' }).tap()
  await card.getByRole('tab', { name: '纺一厂' }).tap()
  await card.getByRole('button', { name: '更多' }).tap()
  const page = onTop(phone)
  await expect(page.getByRole('button', { name: '梳棉' })).toBeVisible()
  await expect(page.getByRole('button', { name: '06-12 – 06-18' })).toBeVisible()
  await expect(page.getByRole('tab', { selected: true })).toHaveText(['纺一厂', '条干报告'])

  const coach = await signIn('qsljl', { at: 'mod/quality/qualityCount?processCode=WP_Card&shiftSchedule=2025-06-17%2022%3A00%3A00' })
  const known = (await column(coach, 2)).filter(figure => figure !== '--')
  // `arrayContaining` accepts an empty list, so without this line the comparison below could pass
  // with nothing to compare.
  expect(known.length).toBeGreaterThan(3)
  const tests: { avgCvm: number }[] = await phoneOf(world, 'syy').get('mesmultidata/quality/report/data', {
    factoryCode: '10020101',
    startTime: '2025-06-17',
    endTime: '2025-06-18',
    processCode: 'WP_Card',
    reportType: 4,
  })
  // Checks one direction only: the laboratory may have more tests than the coach's table shows.
  expect(tests.map(({ avgCvm }) => String(avgCvm))).toEqual(expect.arrayContaining(known))
})

// `request` is a part of the address to delay, `slow` the tab tapped first and `last` the one
// tapped after it. `query` opens the page with the choice of `last` already made.
for (const [what, user, page, request, slow, last, query] of [
  ['mill', 'yqz', 'mod/quality/qualityCount', 'qualityData', '纺二厂', '纺三厂', 'factoryCode=10020103'],
  ['process', 'bccoach', 'mod/qualityRoving/qualityCount', 'procedureQualityData', '粗纱', '预并', 'processCode=WP_PreDraw'],
  ['report', 'syy', 'mod/SYY/qualityReport', 'report/data', '捻度报告', '支数报告', 'activeTab=countReport'],
] as const)
  test(`quick changes of the ${what} on a slow network end with the figures of the last one`, async ({ world, signIn }) => {
    // Opened before the delay begins, this page supplies the table that the quick changes must end
    // with.
    const other = await signIn(user, { at: `${page}?${query}` })
    await expect(rows(onTop(other)).first()).toBeVisible()
    const wanted = (await onTop(other).getByRole('table').textContent())!

    const phone = await signIn(user, { at: page })
    const [table, tab] = [onTop(phone).getByRole('table'), (name: string) => onTop(phone).getByRole('tab', { name })]
    await expect(rows(onTop(phone)).first()).toBeVisible()
    const mend = world.switches.delay(1500, request)
    // The wait must start before the tap, or the request could be sent unnoticed.
    const asked = phone.waitForRequest(sent => sent.url().includes(request))
    await tab(slow).tap()
    const late = (await asked).response()
    // The rows of the earlier choice must disappear while the slow answer is pending.
    await expect(rows(onTop(phone))).toHaveCount(0)
    // Called before the second tap, so that only the request of the first tap is held up.
    mend()
    await tab(last).tap()
    await expect(table).toHaveText(wanted)
    // Once the late answer has arrived, the table is checked again: it must not replace the newer
    // figures.
    await late
    await expect(table).toHaveText(wanted)
  })

test('the manager of a park compares winding machines, even if the back end sends no processes', async ({ signIn, world }) => {
  // The two changes empty the list of processes and remove the processes from each mill. Winding
  // must still work, since its requests need no process id.
  world.switches.change(() => [], 'wpProcess/list')
  world.switches.change(mills => (mills as object[]).map(mill => ({ ...mill, wpProcessList: undefined })), 'getParkAndFactoryList')
  const phone = await signIn('yqz', { at: 'mod/quality/qualityTrend' })
  await expect(onTop(phone).locator('.legend').first().getByRole('button')).toHaveText(['1', '2', '3', '4'])
})

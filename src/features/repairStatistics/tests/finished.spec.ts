/*
 * Drives the page of finished repairs in a browser and compares what it shows in different places:
 * figures against table rows, the day against the month, and the page against the simulated back
 * end. The small locators at the top look only at the page on top, because earlier pages may still
 * be in the document. Each test signs in for itself, either through the home page or straight at
 * an address whose query chooses the day, month and trade.
 */
import type { Page } from '@playwright/test'
import type { MaintenanceTask } from '@/features/repair'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, onTop, tap } from '../../../../tests/touch'

/**
 * Header rows hold no element of the role cell, so the count of these rows equals the count of
 * tasks.
 */
const rows = (phone: Page) => onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })
/**
 * The anchors keep a longer label from matching: for 人工报修完成, "12单 人工报修完成" fits.
 */
const figure = (phone: Page, label: string) => onTop(phone).getByRole('button', { name: new RegExp(`^\\d+单 ?${label}$`) })
const countOf = async (phone: Page, label: string) => parseInt((await figure(phone, label).textContent())!)

const period = (phone: Page) => onTop(phone).locator('header [aria-haspopup]')

for (const [user, job] of [['yzbz', 'YZBZ'], ['yqz', 'YQZ']] as const)
  test(`${user} opens the finished repairs of a day from the home page, and the month shows the same`, async ({ signIn }) => {
    const phone = await signIn(user)
    await homeCard(phone, `HomeRepairStatistics/${job}`)
    await tap(phone, '完成数')
    await expect(phone).toHaveURL(new RegExp(`${job}/repair/repairFinishedCount\\?dayTime=2025-06-18`))
    await period(phone).tap()
    await answer(phone, '06-17')
    await onTop(phone).getByRole('tab', { name: '络筒' }).tap()

    const finished: Record<string, number> = {}
    for (const label of ['人工报修完成', '机器报警完成']) {
      // The table lists the tasks of the chosen figure, so the tap must come before the rows are
      // counted.
      await figure(phone, label).tap()
      finished[label] = await countOf(phone, label)
      expect(finished[label]).toBeGreaterThan(0)
      await expect(rows(phone)).toHaveCount(finished[label]!)
    }
    // The process tab adds both kinds: 3 manual repairs and 4 alarms would read 络筒7.
    await expect(onTop(phone).getByRole('tab', { name: '络筒' })).toHaveText(`络筒${finished['人工报修完成']! + finished['机器报警完成']!}`)

    await onTop(phone).getByRole('tab', { name: '月完成数' }).tap()
    // The month is checked against the numbers kept from the 17th, the day chosen above.
    for (const label in finished) {
      await figure(phone, label).tap()
      await expect(rows(phone).filter({ hasText: '17日' }).getByRole('cell').nth(2)).toHaveText(String(finished[label]))
    }

    await onTop(phone).getByRole('tab', { name: '日完成数' }).tap()
    // The machine is read before the tap, since afterwards another page is on top.
    const machine = await rows(phone).first().getByRole('cell').first().textContent()
    await rows(phone).first().tap()
    await expect(phone).toHaveURL(/repairStatDetail/)
    await expect(onTop(phone).getByText(machine!.trim(), { exact: true })).toBeVisible()
  })

test('the foreman of the electricians reads which electrician worked on a task of both trades', async ({ world, signIn }) => {
  const { manualTaskList } = await phoneOf(world, 'eleforeman').get<{ manualTaskList: MaintenanceTask[] }>(
    'admin/mesMaintenanceTask/getDayRepairFinishedCount', { dayTime: '2025-06-17' })
  // Needs a task in the data with both names; without one, destructuring undefined throws.
  const { reporterTime, mechanicName, electricName } =
    manualTaskList.find(task => task.mechanicName && task.electricName && task.workProcedureName === '细纱工序')!
  // The same task is opened twice: the role `electric` must show the electrician, the empty role
  // the mechanic.
  for (const [role, worker] of [['electric', electricName!], ['', mechanicName!]] as const) {
    const phone = await signIn('eleforeman', { at: `mod/YZBZ/repair/repairFinishedCount?dayTime=2025-06-17&repairRole=${role}` })
    // Characters 11 to 16 of "2025-06-17 10:40:00" are "10:40".
    await expect(rows(phone).filter({ hasText: reporterTime!.slice(11, 16) }).filter({ hasText: worker })).toHaveCount(1)
  }
})

test('the figures of a day count as the electricians\' only if each of its tasks names an electrician', async ({ world, signIn }) => {
  const at = 'mod/YZBZ/repair/repairFinishedCount?dayTime=2025-06-17&repairRole=electric'
  const phone = await signIn('eleforeman', { at })
  const trade = onTop(phone).getByText('电气维修工', { exact: true })
  await expect(trade).toBeVisible()
  await onTop(phone).getByRole('tab', { name: '月完成数' }).tap()
  await expect(trade).toBeHidden()

  // The kept fields include `mechanicName` but not `electricName`, and the page is opened again to
  // read the reduced reply.
  world.switches.keepOnly(['totalNum', 'manualTaskList', 'abnormalTaskList', 'taskId', 'machineNo', 'mechanicName'], 'getDayRepairFinishedCount')
  const other = await signIn('eleforeman', { at })
  await expect(rows(other).first()).toBeVisible()
  await expect(onTop(other).getByText('电气维修工', { exact: true })).toBeHidden()
})

test('a chosen day also selects its month', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/YZBZ/repair/repairFinishedCount?dayTime=2025-06-18&yearMonth=2025-04' })
  const month = async () => {
    await onTop(phone).getByRole('tab', { name: '月完成数' }).tap()
    return period(phone)
  }
  // The address names April beside a day in June, so the month is independent until a day is
  // picked.
  await expect(await month()).toHaveText('2025年4月')
  await onTop(phone).getByRole('tab', { name: '日完成数' }).tap()
  await period(phone).tap()
  await answer(phone, '05-31')
  await expect(await month()).toHaveText('2025年5月')
})

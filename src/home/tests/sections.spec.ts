/*
 * Tests in a browser which cards a user's home shows, when they load and how long folds last. Each
 * call of `openHome` creates a separate browser context on the same mill, so it acts as another
 * phone, and a fold can pass between two of them only through the mill.
 */
import type { Page } from '@playwright/test'
import { expect, test as base } from '../../../tests/fixture'
import { buildPart } from '../../../tests/part'
import { newPhone, openMill } from '../../../tests/phone'

// These tests use a build of the app with the cards from `tests/gallery/home.ts`.

let gallery: Awaited<ReturnType<typeof buildPart>>

base.describe.configure({ mode: 'default' }) // All tests in this file share one build, so they must run in the same worker.
base.beforeAll(async () => { gallery = await buildPart('gallery') })
base.afterAll(() => gallery.remove())

const test = base.extend<{ openHome(user: string): Promise<Page> }>({
  openHome: async ({ browser, world }, use) => {
    const mill = await openMill(world, gallery.folder)
    await use(async user => {
      const phone = await newPhone(browser, mill, { user })
      const page = await phone.newPage()
      await page.goto(`${mill.url}tests/gallery/#/mod/main/home`)
      return page
    })
    // What follows `use` runs after the test. The phones are closed first, so that no open page
    // asks a mill that has stopped.
    await Promise.all(browser.contexts().map(phone => phone.close()))
    mill.stop()
  },
})

const section = (page: Page, id: string) => page.locator(`[data-section="${id}"]`)
/**
 * Reads the cards in document order and without waiting, so the tests first wait for a heading to
 * appear.
 */
const getSectionIds = (page: Page) => page.locator('[data-section]').evaluateAll(cards => cards.map(card => card.getAttribute('data-section')))
const breaks = (page: Page) => section(page, 'HomeFineSpinningBreak')

test('registered sections appear on every home page that has them, in its order', async ({ openHome }) => {
  const phone = await openHome('xsdcg')
  await expect(section(phone, 'HomeAlarmList').getByRole('heading')).toHaveText('机器报警')
  expect(await getSectionIds(phone)).toEqual([
    'HomeNotification', 'HomeAlarmList', 'HomeFineSpinningBreak', 'HomewipingPlanAnalysis', 'HomeHandOver', 'HomeCheckInByShift',
  ])
})

test('sections appear only to users with the right to see them', async ({ openHome }) => {
  const phone = await openHome('hqgly_repair')
  await expect(section(phone, 'HomeHotelRepair').getByRole('heading')).toHaveText('公寓报修')
  expect(await getSectionIds(phone)).toEqual(['HomeNotification', 'HomeHotelRepair'])
})

test('a section loads when the user comes near, and only once', async ({ openHome }) => {
  const phone = await openHome('yzbz')
  await phone.waitForLoadState('networkidle') // The app that is open now must not ask for more during the reload.
  const asked: string[] = []
  phone.on('request', request => {
    if (request.url().includes('/api/')) asked.push(request.url())
  })
  await phone.reload()
  await expect(section(phone, 'HomeSchedule/YZBZ').getByRole('table')).toBeVisible()
  const last = section(phone, 'HomeCheckInByShift')
  await phone.waitForLoadState('networkidle')
  // The network is idle and the card still has no table, which shows that it waits for the user to
  // scroll near.
  await expect(last.getByRole('table')).toHaveCount(0)
  await last.scrollIntoViewIfNeeded()
  await expect(last.getByRole('row')).toHaveCount(6)
  // Keeps each address that occurred earlier in the list: of a, b, a, the second a remains. An
  // empty result means that nothing was requested twice.
  expect(asked.filter((url, place) => asked.indexOf(url) !== place)).toEqual([])
})

test('a folded section stays folded on this phone and on others', async ({ openHome, world }) => {
  const phone = await openHome('xsdcg')
  await breaks(phone).getByRole('button', { name: '收起' }).tap()
  await expect(breaks(phone).getByRole('table')).toBeHidden()
  // The clock hasn't been advanced to the sending yet, so this checks the fold kept on the phone.
  await phone.reload()
  await expect(breaks(phone).getByRole('button', { name: '展开' })).toBeVisible()

  // Listens before the clock moves, because the batch leaves as soon as the ten seconds are over.
  const told = phone.waitForResponse(/module\/hide\/batch/)
  world.clock.advance(10_000)
  await told
  // This phone starts with empty storage, so its folded card proves that the mill has kept the
  // fold.
  const other = await openHome('xsdcg')
  await expect(breaks(other).getByRole('button', { name: '展开' })).toBeVisible()
  await breaks(other).getByRole('button', { name: '展开' }).tap()
  await expect(breaks(other).getByRole('table')).toBeVisible()
})

test('a section without data says so in one line, and opens on a tap', async ({ openHome }) => {
  const empty = section(await openHome('xsdcg'), 'HomeHandOver')
  // The accessible name joins the message and the action, so the whole line is one button.
  await expect(empty.getByRole('button', { name: '暂无数据 展开' })).toBeVisible()
  await empty.getByRole('button', { name: '展开' }).tap()
  await expect(empty.getByRole('button', { name: '收起' })).toBeVisible()
  await expect(empty.getByText('暂无数据')).toBeVisible()
})

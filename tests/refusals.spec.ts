import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { createWorld, type World } from '@mill/world'
import { moduleCodes } from '../src/home/moduleCodes'
import { expect, test as base } from './fixture'
import { openMill } from './phone'
import { onTop, setVisibility } from './touch'
import { createVisitor, listVisits, type Visitor } from './visits'

/** All visits of a worker share one mill and one phone. It is so high that all cards of a home are in view. */
const test = base.extend<object, { phone: { world: ReturnType<typeof createWorld>, visit: Visitor } }>({
  phone: [async ({ browser }, use) => {
    const mill = await openMill(createWorld({ start: '2025-06-18 14:20:00' }))
    await use({ world: mill.world, visit: await createVisitor(browser, mill, { locale: 'zh-CN', size: { width: 360, height: 6000 } }) })
    mill.stop()
  }, { scope: 'worker' }],
})

/** Returns the cards that show missing figures or no data, but no reason with a retry. */
const findSilentCards = (page: Page) => page.locator('[data-section] .card').evaluateAll(cards => cards
  .map(card => (card as HTMLElement).innerText.replace(/\s+/g, ' '))
  .filter(text => /--|暂无/.test(text) && !text.includes('重试')))

/** Folds or unfolds all cards of a user. Cards with two lists always keep the second one open. */
const foldCards = (world: World, user: string, isFolded: boolean) => phoneOf(world, user).post('admin/app/module/hide/batch', {
  moduleList: moduleCodes.map(moduleCode => ({ moduleCode, hideFlag: isFolded && !moduleCode.endsWith('ALARM_TASK') ? 1 : 0 })),
})

const folds = 'app/module/hide'
/** Requests for the shifts, mills and processes that many cards need before they can send their own. */
const choices = 'hisToTodaylist|getParkAndFactoryList|wpProcess/list|currentUserFactories'

for (const visit of (await listVisits(createWorld())).filter(({ path }) => path === 'mod/main/home'))
  test(`${visit.name}: each home card whose requests are refused says so`, async ({ phone: { world, visit: open } }) => {
    const { switches } = world
    switches.fail(new RegExp(`^(?!.*(${folds}))`))
    const { page, settled } = await open(visit)
    await expect.poll(() => findSilentCards(page), 'all requests are refused').toEqual([])

    switches.clear()
    switches.fail(new RegExp(`^(?!.*(${folds}|${choices}))`))
    await page.getByText('重试').first().tap()
    await settled()
    await expect.poll(() => findSilentCards(page), 'the choices have loaded').toEqual([])

    await foldCards(world, visit.name, true)
    await setVisibility(page, 'hidden')
    world.clock.advance(5_000)
    await setVisibility(page, 'visible')
    await settled()
    await expect.poll(() => findSilentCards(page), 'the cards are folded').toEqual([])
    await foldCards(world, visit.name, false)
    switches.clear()
    world.faults.length = 0
  })

interface Case {
  what: string
  user: string
  path: string
  /** The refused requests. */
  refused: string
  /** Hides the first part of the page that tells the failure. */
  hide?: (page: Page) => Promise<void>
}

const cases: Case[] = [
  { what: 'the menu of this week, beside hidden ones', user: 'xswxg', path: 'mod/mylife/weeklyMenu', refused: 'canteenMenu/details' },
  {
    what: 'a search among people', user: 'yqz', path: 'mod/YQZ/leader/parkPerson', refused: 'parkLeaderSubordinate',
    hide: async page => {
      await page.getByRole('button', { name: '搜索' }).tap()
      await page.getByRole('searchbox').fill('王')
    },
  },
  {
    what: 'the second list of a card whose first one is folded', user: 'xswxg', path: 'mod/main/home', refused: 'get(Repair|Alarm)Task',
    hide: page => page.locator('section', { has: page.getByRole('heading', { name: '人工报修', level: 3 }) }).getByRole('button', { name: '收起' }).last().tap(),
  },
  { what: 'figures that wait for the list of shifts', user: 'yzbz', path: 'mod/YZBZ/more/moreOperation', refused: 'hisToTodaylist' },
  { what: 'a list with names from a dictionary', user: 'xswxg', path: 'mod/mylife/rechargeRecord', refused: 'dict/type' },
]

for (const { what, user, path, refused, hide } of cases)
  test(`${what}: a refused request is told`, async ({ phone: { world, visit } }) => {
    world.switches.fail(new RegExp(refused))
    const { page } = await visit({ feature: '', name: what, path, sample: { user } })
    await page.reload() // An earlier test may have left the page with its data.
    await hide?.(page)
    await expect(onTop(page).getByText('重试').filter({ visible: true })).toHaveCount(1)
    world.switches.clear()
  })

test('an empty list says if it could not be renewed', async ({ phone: { world, visit } }) => {
  const { page } = await visit({ feature: '', name: '', path: 'mod/mylife/checkInHistory', sample: { user: 'new' } })
  await expect(page.getByText('暂无数据')).toBeVisible()
  world.switches.fail()
  world.clock.advance(4 * 60_000)
  await expect(page.getByText('重试')).toBeVisible()
  await expect(page.getByText('暂无数据')).toBeVisible()
  world.switches.clear()
})

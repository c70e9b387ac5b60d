import { MINUTE } from '../mill/clock'
import { createWorld } from '../mill/world'
import { expect, test as base } from './fixture'
import { openMill } from './phone'
import { createVisitor, groupByUser, listVisits, type Visit } from './visits'

const start = '2025-06-18 14:20:00'

/**
 * Returns what vanishes from a page while its data is renewed, the second time with refused requests. Each worker has a
 * mill with a single phone for this, since a mill's clock renews the pages on all its phones.
 */
type FindLosses = (visit: Visit) => Promise<string[]>

const test = base.extend<object, { findLosses: FindLosses }>({
  findLosses: [async ({ browser }, use) => {
    const mill = await openMill(createWorld({ start }))
    const { clock, switches, faults } = mill.world
    // On a high screen, most home cards are in view. Others aren't renewed.
    const visitPage = await createVisitor(browser, mill, { size: { width: 360, height: 3000 } })

    await use(async visit => {
      clock.set(start)
      await clock.settled
      const { page, settled, leave } = await visitPage(visit)
      await page.waitForTimeout(300) // Some requests follow from the first ones.
      await settled()
      const watched = await page.evaluateHandle(watchForLosses)
      const renew = async () => {
        clock.advance(4 * MINUTE)
        await clock.settled
        await settled()
      }
      await renew()
      switches.fail()
      await renew()
      switches.clear()
      const losses = await watched.evaluate(({ observer, losses }) => {
        observer.disconnect()
        return losses
      })
      await leave()
      return [...faults.splice(0), ...losses]
    })
    mill.stop()
  }, { scope: 'worker' }],
})

/**
 * Collects each placeholder, error or "no data" that takes the place of text in a card or page, even if only for a
 * moment. This function runs in the browser.
 */
function watchForLosses() {
  const substitutes = '.skeleton, .unknown, .note:has(> .picture)'
  // Cards of the home that come into view only now still load.
  const boxes = [...document.querySelectorAll('.page:not([inert]) :is(main, .card)')].filter(box => !box.querySelector('.skeleton, .idle'))
  const measure = () => new Map(boxes.map(box => [box, box.textContent!.length]))
  const known = new WeakSet(document.querySelectorAll(substitutes))
  const losses: string[] = []
  let before = measure()

  const observer = new MutationObserver(() => {
    const after = measure()
    for (const substitute of document.querySelectorAll(substitutes)) {
      const box = substitute.closest('.card, [data-section], main')!
      if (known.has(substitute) || !(after.get(box)! < before.get(box)!)) continue
      known.add(substitute)
      const place = box.matches('.card') ? box.querySelector('h2')?.textContent ?? 'a card' : 'the page'
      losses.push(`${substitute.textContent || 'A placeholder'} takes the place of text in ${place}`)
    }
    before = after
  })
  observer.observe(document.body, { subtree: true, childList: true })
  return { observer, losses }
}

for (const visits of groupByUser(await listVisits(createWorld())))
  test.describe(`as ${visits[0]!.sample?.user ?? 'nobody'}`, () => {
    test.describe.configure({ mode: 'default' }) // One worker makes all visits, so that the app starts only once.

    for (const visit of visits)
      test(`${visit.feature}: ${visit.name} keeps what it shows while it is renewed`, async ({ findLosses }) => {
        expect(await findLosses(visit)).toEqual([])
      })
  })

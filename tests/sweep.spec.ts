import type { ReplyChange } from '../mill/changes'
import { createWorld } from '../mill/world'
import { expect, test as base } from './fixture'
import { findFlaws } from './flaws'
import { openMill } from './phone'
import { createVisitor, groupByUser, listVisits, type Visitor } from './visits'

const locales = ['zh-CN', 'ug-CN'] as const
const size = { width: 360, height: 640 }

/**
 * The change that the mill makes to its replies, to try the pages with those of another back end:
 *
 *     CHANGED=missing npx playwright test tests/sweep.spec.ts
 *
 * Pages may look different then, but none may throw, stay blank or show what no user understands.
 */
const changed = process.env.CHANGED as ReplyChange | undefined

/** All visits of a worker share one simulated mill and one phone for each language, since visits change nothing. */
const test = base.extend<object, { sweep: { visitors: Visitor[], faults: string[] } }>({
  sweep: [async ({ browser }, use) => {
    const mill = await openMill(createWorld({ start: '2025-06-18 14:20:00' }))
    if (changed) mill.world.switches.change(changed)
    const visitors = await Promise.all(locales.map(locale => createVisitor(browser, mill, { locale, size })))
    await use({ visitors, faults: mill.world.faults })
    mill.stop()
  }, { scope: 'worker' }],
})

for (const visits of groupByUser(await listVisits(createWorld())))
  test.describe(`as ${visits[0]!.sample?.user ?? 'nobody'}`, () => {
    test.describe.configure({ mode: 'default' }) // One worker makes all visits, so that the app starts only once.

    for (const visit of visits)
      test(`${visit.feature}: ${visit.name} has no flaws`, async ({ sweep }) => {
        expect(visit.sample, `src/features/${visit.feature}/tests/samples.ts says who opens ${visit.path}`).toBeDefined()
        const flaws = await Promise.all(sweep.visitors.map(async (visitor, place) => {
          const { page, leave } = await visitor(visit)
          const found = await findFlaws(page, { onlyContent: !!changed })
          await leave()
          return found.map(flaw => `${locales[place]}: ${flaw}`)
        }))
        expect([...sweep.faults.splice(0), ...flaws.flat()]).toEqual([])
      })
  })

import type { ReplyChange } from '@mill/changes'
import { createWorld } from '@mill/world'
import { expect, test as base } from './fixture'
import { findFlaws } from './flaws'
import { openMill } from './phone'
import { createVisitor, listVisits } from './visits'

type Visitor = ReturnType<typeof createVisitor>

/**
 * How the mill changes its replies, so that pages can be tried with those of another back end:
 *
 *     CHANGED=missing npx playwright test tests/sweep.spec.ts
 *
 * Pages may look different then, but none may throw, stay blank or show what no user understands.
 */
const changed = process.env.CHANGED as ReplyChange | undefined

/** All visits of a worker share one world and its phones: they only look. */
const test = base.extend<object, { sweep: { visit: Visitor, faults: string[] } }>({
  sweep: [async ({ browser }, use) => {
    const mill = await openMill(createWorld({ start: '2025-06-18 14:20:00' }))
    if (changed) mill.world.switches.change(changed)
    await use({ visit: createVisitor(browser, mill, { width: 360, height: 640 }), faults: mill.world.faults })
    mill.stop()
  }, { scope: 'worker' }],
})

for (const visit of await listVisits(createWorld()))
  test(`${visit.feature}: ${visit.name} can be looked at`, async ({ sweep }) => {
    expect(visit.sample, `src/features/${visit.feature}/tests/samples.ts says who opens ${visit.path}`).toBeDefined()
    const flaws = await Promise.all((['zh-CN', 'ug-CN'] as const).map(async locale => {
      const { page, leave } = await sweep.visit(visit, locale)
      const found = await findFlaws(page, { onlyContent: !!changed })
      await leave()
      return found.map(flaw => `${locale}: ${flaw}`)
    }))
    expect([...sweep.faults.splice(0), ...flaws.flat()]).toEqual([])
  })

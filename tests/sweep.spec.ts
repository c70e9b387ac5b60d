import { replyChanges, type ReplyChange } from '../mill/changes'
import { createWorld } from '../mill/world'
import { expect, test as base } from './fixture'
import { findFlaws } from './flaws'
import { openMill } from './phone'
import { createVisitor, groupByUser, listVisits, type Visitor } from './visits'

const size = { width: 360, height: 640 }
/**
 * The phones of the sweep. The dark one with large letters visits only the homes, since these show all kinds of tables
 * and tiles. It is as high as a home, since cards load only when they come near the visible area.
 */
const phones = [
  { name: 'Chinese', locale: 'zh-CN', letters: 100, size },
  { name: 'Uyghur', locale: 'ug-CN', letters: 100, size },
  { name: 'dark, with large letters', locale: 'zh-CN', letters: 130, isDark: true, size: { ...size, height: 10_000 } },
] as const

/**
 * The change that the mill makes to its replies, to try the pages with those of another back end:
 *
 *     CHANGED=missing npx playwright test tests/sweep.spec.ts
 *
 * Pages may look different then, but none may throw, stay blank or show what no user understands.
 */
const changed = replyChanges[process.env.CHANGED as keyof typeof replyChanges] as ReplyChange | undefined

/** All visits of a worker share one simulated mill and the same phones, since visits change nothing. */
const test = base.extend<object, { sweep: { visitors: Visitor[], faults: string[] } }>({
  sweep: [async ({ browser }, use) => {
    const mill = await openMill(createWorld({ start: '2025-06-18 14:20:00' }))
    if (changed) mill.world.switches.change(changed)
    const visitors = await Promise.all(phones.map(({ name, ...phone }) => createVisitor(browser, mill, phone)))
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
        const flaws = await Promise.all(phones.map(async ({ name, letters }, place) => {
          const hasLargeLetters = letters > 100
          if (hasLargeLetters && visit.feature !== 'home') return []
          const { page, leave } = await sweep.visitors[place]!(visit)
          // Home cards show only the first rows, which often all wait for the same step.
          const hasEmptyColumns = visit.feature === 'home' || visit.sample!.hasEmptyColumns
          const found = await findFlaws(page, { onlyContent: !!changed, hasLargeLetters, hasEmptyColumns })
          await leave()
          return found.map(flaw => `${name}: ${flaw}`)
        }))
        expect([...sweep.faults.splice(0), ...flaws.flat()]).toEqual([])
      })
  })

import type { Browser, Page } from '@playwright/test'
import { noteFields } from '../mill/generalForms'
import { findIneffectiveForms, inForms, singly, together, type GroupForms } from '../mill/otherForms'
import type { ReplyChange } from '../mill/changes'
import { createSwitches } from '../mill/switches'
import { createWorld, type World } from '../mill/world'
import { expect, test as base } from './fixture'
import { openMill } from './phone'
import { createVisitor, groupByUser, listVisits, type Visit } from './visits'

/** Returns the differences between a page with the mill's own replies and with other forms of them. */
type FindDifferences = (visit: Visit) => Promise<string[]>

const test = base.extend<object, { findDifferences: FindDifferences }>({
  findDifferences: [async ({ browser }, use, { config }) => {
    const world = createWorld({ start: '2025-06-18 14:20:00' })
    world.clock.stop()
    const ownPhone = await openPhone(browser, world, noteFields)
    const [inGroups, oneByOne] = [createComparison(browser, world, together), createComparison(browser, world, singly)]

    await use(async ({ sample, ...page }) => {
      // Some visits change which record the query finds.
      const query = typeof sample?.query === 'function' ? sample.query(world) : sample?.query
      const visit = { ...page, sample: sample && { ...sample, query } }
      const own = await ownPhone.open(visit)
      await own.page.waitForTimeout(300) // Some requests follow from the first ones.
      await own.settled()
      const differences = await inGroups.compare(visit, own)
      // A page that differs is opened with single forms, to name the one to blame.
      const blamed = differences.length ? await oneByOne.compare(visit, own) : []
      await own.leave()
      return [...world.faults.splice(0), ...blamed.length ? blamed : differences]
    })
    for (const { stop } of [ownPhone, inGroups, oneByOne]) stop()
    if (config.workers === 1) console.log(['These forms have changed no reply:', ...findIneffectiveForms()].join('\n'))
  }, { scope: 'worker' }],
})

type Phone = Awaited<ReturnType<typeof openPhone>>

/** Compares pages with other forms of their replies. The first phone gets the first group of forms of each reply, and so on. */
function createComparison(browser: Browser, world: World, groupForms: GroupForms) {
  const phones: Phone[] = []

  const compare = async (visit: Visit, own: Awaited<ReturnType<Phone['open']>>) => {
    /** The names of the forms in the first groups of all requests of the page, in their second ones, and so on. */
    const names: Set<string>[] = []
    for (const request of own.requests)
      groupForms(request).forEach((group, number) => group.forEach(({ name }) => (names[number] ??= new Set()).add(name)))
    while (phones.length < names.length) phones.push(await openPhone(browser, world, inForms(groupForms, phones.length)))
    const differences = await Promise.all(names.map(async (forms, number) => {
      const other = await phones[number]!.open(visit)
      const difference = await findLastingDifference(own.page, other.page)
      await other.leave()
      return difference ? `${[...forms].join(' | ')}\n${difference}` : []
    }))
    return differences.flat()
  }
  return { compare, stop: () => { for (const phone of phones) phone.stop() } }
}

/** Opens a phone whose mill changes its replies. All phones share one world. */
async function openPhone(browser: Browser, world: World, change: ReplyChange) {
  const switches = createSwitches()
  switches.change(change)
  switches.fail('sysLogin') // Each start of the app would raise the count of starts that users read.
  switches.delay(2500, 'getMonthMyTaskList') // Own repairs stand above the list only if they have loaded before it.
  const mill = await openMill({ ...world, switches })
  const visitPage = await createVisitor(browser, mill, { size: { width: 360, height: 3000 } })
  const asked = new Set<string>()
  browser.contexts().at(-1)!.on('request', request => {
    const { pathname, search } = new URL(request.url())
    if (pathname.startsWith('/api/')) asked.add(decodeURIComponent(pathname.slice('/api/'.length) + search))
  })
  const open = async (visit: Visit) => {
    asked.clear()
    return { ...await visitPage(visit), requests: asked }
  }
  return { open, stop: mill.stop }
}

/** Compares two pages until they are equal, or for some seconds, since a busy machine may still draw one of them. */
async function findLastingDifference(own: Page, other: Page) {
  for (const latest = Date.now() + 8000; ; await other.waitForTimeout(500)) {
    const difference = findDifference(...await Promise.all([readLines(own), readLines(other)]))
    if (!difference || Date.now() > latest) return difference
  }
}

/** Returns the elements and texts of the page, a line each. */
const readLines = (page: Page) => page.locator('.page:not([inert])').last().evaluate(describeElements)

/**
 * Describes everything that a user can see or touch. It leaves out what may differ between two visits with equal replies:
 * generated ids, films, how far they have played, and the columns of a table, which also depend on the rows that it has
 * shown before. This function runs in the browser.
 */
function describeElements(root: Element) {
  const lines: string[] = []
  const nodes = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT)
  while (nodes.nextNode()) {
    const node = nodes.currentNode
    if (!(node instanceof Element)) {
      if (node.textContent!.trim()) lines.push(node.textContent!)
      continue
    }
    if (node.closest('video, .film > .cover, .film .middle')) continue
    const attributes = [...node.attributes].map(({ name, value }) => `${name}="${value}"`)
      .filter(attribute => !/^(id|for|data-v-|aria-(labelledby|controls)|style="--tracks)|url\(#|scaleX/.test(attribute))
    lines.push(`<${[node.localName, ...attributes.sort()].join(' ')}>`)
  }
  return lines
}

/**
 * Returns the place where two pages begin to differ, with a few lines around it. An offer to try again counts as a
 * difference, since a page that fails to load in every form looks the same in each.
 */
function findDifference(own: readonly string[], other: readonly string[]) {
  const first = own.findIndex((line, place) => line !== other[place] || line === '重试')
  const place = first < 0 ? own.length : first
  const around = (lines: readonly string[]) => lines.slice(Math.max(0, place - 3), place + 12).join('')
  return first < 0 && own.length === other.length ? undefined : `${around(own)}\n→\n${around(other)}`
}

/** Pages with replies of the mill. The others show pages of other servers, which can't be reached in tests. */
const pagesOfMill = (await listVisits(createWorld())).filter(({ feature }) => feature !== 'webViewer')

for (const visits of groupByUser(pagesOfMill))
  test.describe(`as ${visits[0]!.sample?.user ?? 'nobody'}`, () => {
    test.describe.configure({ mode: 'default' }) // One worker makes all visits, so that the app starts only once.

    for (const visit of visits)
      test(`${visit.feature}: ${visit.name} looks the same with other forms of the replies`, async ({ findDifferences }) => {
        expect(await findDifferences(visit)).toEqual([])
      })
  })

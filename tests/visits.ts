import type { Browser, Page } from '@playwright/test'
import type { World } from '@mill/world'
import { demoAccounts } from '@mill/world/session/accounts'
import { handOver, newPhone, type Mill, type PhoneOptions } from './phone'
import { findPages, readSamples, type Sample } from './pages'

/** One page, opened as one user. */
export interface Visit {
  feature: string
  /** Name of the visit within its feature. */
  name: string
  path: string
  /** Missing if the feature has no sample for the page. */
  sample?: Sample
}

/** Returns a visit to every page with its sample, and one to the home page of every demo account. */
export async function listVisits(world: World): Promise<Visit[]> {
  const [pages, samples] = await Promise.all([findPages(), readSamples()])
  const homes = demoAccounts(world).filter(({ username }) => username !== 'locked')
    .map(({ username }) => ({ feature: 'home', name: username, path: 'mod/main/home', sample: { user: username } }))
  return [
    ...homes,
    ...pages.filter(({ path }) => path !== 'mod/main/home').map(page => ({ ...page, name: page.path, sample: samples[page.path] })),
  ]
}

/** Orders the visits so that phones change users as rarely as possible. */
export const groupByUser = (visits: Visit[]) =>
  [...new Set(visits.map(({ sample }) => sample?.user))].map(user => visits.filter(({ sample }) => sample?.user === user))

/**
 * Opens a phone that visits pages in sequence. It moves between pages as a user does, and restarts the app only for
 * another user.
 */
export async function createVisitor(browser: Browser, mill: Mill, options: Pick<PhoneOptions, 'locale' | 'size' | 'letters' | 'isDark'>) {
  const phone = await newPhone(browser, mill, options)
  const page = await phone.newPage()
  const settled = watchRequests(page)
  let owner: { user?: string } | undefined

  return async ({ path, sample: { user, query = {} } = {} }: Visit) => {
    const pairs = Object.entries(typeof query === 'function' ? query(mill.world) : query)
    const search = pairs.map(pair => pair.map(encodeURIComponent).join('=')).join('&')
    const address = `#/${path}${search && `?${search}`}`

    const isFirst = !owner || owner.user !== user
    if (isFirst) {
      await handOver(page, mill, { ...options, user })
      owner = { user }
      await page.goto(mill.url + address)
    } else {
      await page.evaluate(to => { location.hash = to }, address)
    }
    await settled()
    /** Goes back to the first page, which stays open below the later ones. */
    const leave = async () => { if (!isFirst) await page.goBack() }
    return { page, settled, leave }
  }
}

export type Visitor = Awaited<ReturnType<typeof createVisitor>>

/** Returns a function that waits until all requests of the page have finished. */
export function watchRequests(page: Page) {
  let running = 0
  let changed = Date.now()
  const count = (by: number) => () => {
    running += by
    changed = Date.now()
  }
  page.on('request', count(1))
  page.on('requestfinished', count(-1))
  page.on('requestfailed', count(-1))

  return async () => {
    const latest = Date.now() + 15_000
    while (Date.now() < latest && (running > 0 || Date.now() - changed < 200 || (await page.evaluate(isLoading))))
      await page.waitForTimeout(40)
  }
}

/**
 * Whether the page is still loading. A slow phone may also have to draw the data that has arrived. This function runs
 * in the browser.
 */
const isLoading = () =>
  !document.querySelector('.page')
  || [...document.querySelectorAll('.page:not([inert]) [aria-busy=true]')].some(part => {
    const { top, bottom } = part.getBoundingClientRect()
    return bottom > 0 && top < innerHeight
  })

import type { Browser, BrowserContext, Page } from '@playwright/test'
import type { World } from '@mill/world'
import { demoAccounts } from '@mill/world/session/accounts'
import { newPhone, type Mill, type PhoneOptions } from './phone'
import { findPages, readSamples, type Sample } from './pages'

/** One page as one user sees it. */
export interface Visit {
  feature: string
  /** What the visit is called among those of its feature. */
  name: string
  path: string
  /** Missing when nobody has said who opens the page. */
  sample?: Sample
}

/** Every page by its sample, and the home of every demo account. */
export async function listVisits(world: World): Promise<Visit[]> {
  const [pages, samples] = await Promise.all([findPages(), readSamples()])
  const homes = demoAccounts(world).filter(({ username }) => username !== 'locked')
    .map(({ username }) => ({ feature: 'home', name: username, path: 'mod/main/home', sample: { user: username } }))
  return [
    ...homes,
    ...pages.filter(({ path }) => path !== 'mod/main/home').map(page => ({ ...page, name: page.path, sample: samples[page.path] })),
  ]
}

/** Visits pages on phones that stay signed in, and goes from page to page there as a user does, without a new start. */
export function createVisitor(browser: Browser, mill: Mill, size: PhoneOptions['size']) {
  const phones = new Map<string, Promise<BrowserContext>>()
  const free = new Map<string, OpenApp[]>()

  return async ({ path, sample: { user, query = {} } = {} }: Visit, locale: PhoneOptions['locale']) => {
    const owner = `${user} ${locale}`
    const pairs = Object.entries(typeof query === 'function' ? query(mill.world) : query)
    const search = pairs.map(pair => pair.map(encodeURIComponent).join('=')).join('&')
    const address = `#/${path}${search && `?${search}`}`

    const used = free.get(owner)?.pop()
    const app = used ?? await startApp(owner, { user, locale, size })
    if (used) await app.page.evaluate(to => { location.hash = to }, address)
    else await app.page.goto(address)
    await app.settled()

    const leave = async () => {
      if (used) await app.page.goBack()
      free.set(owner, [...free.get(owner) ?? [], app])
    }
    return { page: app.page, settled: app.settled, leave }
  }

  async function startApp(owner: string, options: PhoneOptions): Promise<OpenApp> {
    if (!phones.has(owner)) phones.set(owner, newPhone(browser, mill, options))
    const page = await (await phones.get(owner)!).newPage()
    return { page, settled: watchRequests(page) }
  }
}

interface OpenApp {
  page: Page
  settled: () => Promise<void>
}

/** Gives back how to wait until the page has got what it asked for. */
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

/** Runs in the browser: a slow one may still be about to show what has come. */
const isLoading = () =>
  !document.querySelector('.page')
  || [...document.querySelectorAll('.page:not([inert]) [aria-busy=true]')].some(part => {
    const { top, bottom } = part.getBoundingClientRect()
    return bottom > 0 && top < innerHeight
  })

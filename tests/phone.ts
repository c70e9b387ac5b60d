import type { AddressInfo } from 'node:net'
import type { Browser, BrowserContext, Page } from '@playwright/test'
import { serveFolder } from '@mill/appFiles'
import { personBy } from '@mill/world/people/people'
import { profileOf } from '@mill/world/session/accounts'
import { issueTokens } from '@mill/world/session/tokens'
import { createMillServer } from '@mill/http'
import type { World } from '@mill/world'
import { oldestBrowsers } from '../scripts/oldest-browsers'
import { readSessionInfo } from '../src/core/session/info'

/** Serves the built app together with one simulated mill. Returns its address and a function that stops it. */
export async function openMill(world: World, app = process.env.APP_DIST!) {
  const server = createMillServer(world, serveFolder(app))
  await new Promise<void>(resolve => server.listen(0, 'localhost', resolve))
  const stop = () => {
    server.closeAllConnections()
    server.close()
  }
  return { world, url: `http://localhost:${(server.address() as AddressInfo).port}/`, stop }
}

export type Mill = Awaited<ReturnType<typeof openMill>>

export interface PhoneOptions {
  /** The signed-in user, if any. */
  user?: string
  /** The first page, such as "mod/task/taskDetail?taskId=7". */
  at?: string
  locale?: 'zh-CN' | 'ug-CN'
  size?: { width: number, height: number }
  /** The letter size that the user has set on the phone, in percent. */
  letters?: number
  isDark?: boolean
  /** Milliseconds by which the phone's clock is ahead of the mill's; negative when it is behind. */
  clockAhead?: number
  /** Whether the app runs in a phone shell, which tests/shell.ts simulates. */
  hasShell?: boolean
}

const shellAgent = `Mozilla/5.0 (Linux; Android 10; V2034A Build/QP1A; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/${oldestBrowsers.chrome}.0.4147.125 Mobile Safari/537.36`

/** Opens the app on a new phone. Errors on the phone are added to `world.faults`. */
export async function openPhone(browser: Browser, mill: Mill, { at = '', ...options }: PhoneOptions = {}): Promise<Page> {
  const phone = await newPhone(browser, mill, options)
  const page = await phone.newPage()
  await page.goto(`${mill.url}#/${at}`)
  return page
}

export async function newPhone(browser: Browser, { world, url }: Mill, options: Omit<PhoneOptions, 'at'>): Promise<BrowserContext> {
  const { size = { width: 390, height: 844 }, letters = 100, clockAhead = 0, hasShell } = options
  const context = await browser.newContext({
    baseURL: url, viewport: size, locale: 'zh-CN', timezoneId: 'Asia/Shanghai', hasTouch: true, isMobile: true,
    deviceScaleFactor: 2, reducedMotion: 'reduce', ...hasShell && { userAgent: shellAgent },
  })
  // Pages renew themselves every few minutes. A journey must not pass only because it waits for that.
  context.setDefaultTimeout(15_000)
  await context.addInitScript(removeNewFeatures)
  if (letters !== 100) await context.addInitScript(enlargeLetters, letters)
  await context.addInitScript(slowDownTaps)
  await context.addInitScript(fillStorageOnce, storageOf(world, options))
  await followClock(context, world, clockAhead)
  recordErrors(context, world)
  return context
}

/**
 * Removes functions that the oldest supported browsers lack, since phones in the mills seldom get a new web view.
 * `Intl.Segmenter` stays: without it only the line breaks in table heads differ.
 */
function removeNewFeatures() {
  const later: [object, string][] = [
    [Array, 'fromAsync'],
    [Array.prototype, 'at findLast findLastIndex toReversed toSorted toSpliced with'],
    [String.prototype, 'at isWellFormed replaceAll toWellFormed'],
    [Object, 'groupBy hasOwn'],
    [Map, 'groupBy'],
    [Set.prototype, 'difference intersection isSubsetOf isSupersetOf union'],
    [Promise, 'any try withResolvers'],
    [URL, 'canParse parse'],
    [AbortSignal, 'any timeout'],
    [Element.prototype, 'replaceChildren'],
    [globalThis, 'structuredClone'],
  ]
  for (const [owner, names] of later) for (const name of names.split(' ')) Reflect.deleteProperty(owner, name)
  addEventListener('DOMContentLoaded', () => {
    // This script also runs in frames. A frame that shows only a picture has no `head`.
    document.head?.append(Object.assign(document.createElement('style'), { textContent: '* { aspect-ratio: auto !important; }' }))
  })
}

/** Enlarges all letters but no length, as web views do on phones with large letters. */
function enlargeLetters(percent: number) {
  addEventListener('DOMContentLoaded', () => {
    const textContent = `* { -webkit-text-size-adjust: ${percent}% !important; }`
    document.head?.append(Object.assign(document.createElement('style'), { textContent }))
  })
}

/** Makes two taps appear a second apart, since tests tap faster than a person. `doubleTap` undoes it. */
export function slowDownTaps() {
  let time = 0
  Object.defineProperty(MouseEvent.prototype, 'timeStamp', {
    configurable: true,
    // A method, since tsx would wrap an arrow function in a helper that the page doesn't have.
    get() { return time += 1000 },
  })
}

type Kept = Record<string, string>
type Owner = Pick<PhoneOptions, 'user' | 'locale' | 'isDark'>

/**
 * Fills the storage of a new phone at its first start and marks that in a cookie. Playwright's `storageState` would
 * open another page for this, which costs half a second of processor time.
 */
function fillStorageOnce(kept: Kept) {
  if (window !== top || location.protocol !== 'http:' || document.cookie.includes('isFilled')) return
  document.cookie = 'isFilled=1'
  for (const [name, value] of Object.entries(kept)) localStorage.setItem(name, value)
}

/**
 * Hands a phone to another user as if it were new. The browser has compiled the app already, which makes the next
 * start three times cheaper.
 */
export async function handOver(page: Page, { world, url }: Mill, next: Owner) {
  await page.goto(`${url}logo.svg`) // Leaves the app, so that it can't write for the former user any more.
  await page.evaluate(async kept => {
    localStorage.clear()
    sessionStorage.clear()
    for (const { name } of await indexedDB.databases()) indexedDB.deleteDatabase(name!)
    for (const [name, value] of Object.entries(kept)) localStorage.setItem(name, value)
  }, storageOf(world, next))
}

/** Returns the storage of a phone on which the user, if any, has signed in before. */
function storageOf(world: World, { user, locale = 'zh-CN', isDark = false }: Owner): Kept {
  const values = { currentLang: locale, isDark, ...user && sessionOf(world, user) }
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, JSON.stringify(value)]))
}

function sessionOf(world: World, username: string) {
  const person = personBy(world, 'username', username)!
  const tokens = issueTokens(world, person)
  return {
    'zel-agreement-agreed': true,
    'zel-first-login-done': true,
    'zel-session-state': {
      ticket: {
        accessToken: tokens.access_token,
        refreshToken: tokens.refresh_token,
        expiresAt: world.now().getTime() + tokens.expires_in * 1000,
      },
      info: readSessionInfo(profileOf(person)),
    },
  }
}

/**
 * Moves the phone's clock with the mill's. If both show the present time, the phone needs no fake clock, which would
 * slow it down.
 */
async function followClock(context: BrowserContext, world: World, ahead: number) {
  const { clock } = context
  const phoneTime = () => new Date(world.now().getTime() + ahead)
  if (world.clock.isStopped) {
    await clock.setFixedTime(phoneTime())
    await context.addInitScript(stopStopwatch)
    return
  }
  if (Math.abs(phoneTime().getTime() - Date.now()) < 1000) return
  await clock.install({ time: phoneTime() })
  world.clock.onMove(ms => ms > 0 ? clock.fastForward(ms) : clock.setSystemTime(phoneTime()))
}

/** Stops the clock with which the app measures durations. Timers go on. */
function stopStopwatch() {
  performance.now = () => 0
}

function recordErrors(context: BrowserContext, world: World) {
  context.on('weberror', error => {
    const reason = error.error().stack ?? String(error.error())
    // The browser's own viewer for documents also needs the functions that `removeNewFeatures` removes.
    if (!reason.includes('chrome-extension://')) world.faults.push(`Uncaught on a phone: ${reason}`)
  })
  context.on('console', message => {
    // The app reports values that it can't read. Changed replies may have such values.
    if (message.text().startsWith('Unreadable') && world.switches.changesReplies) return
    // The browser also logs each failed request. The app itself handles failed requests to the mill.
    if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
      world.faults.push(`Console of a phone: ${message.text()}`)
  })
  context.on('response', response => {
    if (response.status() >= 400 && !response.url().includes('/api/')) world.faults.push(`${response.status()} for ${response.url()}`)
  })
}

import { expect, test } from './fixture'
import { newPhone } from './phone'
import { setVisibility } from './touch'
import { watchRequests } from './visits'

test('the first pages load few scripts', async ({ browser, mill }) => {
  /**
   * Returns the compressed bytes of the scripts that a phone needs for its first page, by address. A second later it
   * also loads what the user may need next. These scripts would count only on a slow machine, so they never load here.
   */
  async function weighStart(user?: string) {
    const phone = await newPhone(browser, mill, { user })
    const page = await phone.newPage()
    await page.addInitScript(() => {
      const start = setTimeout
      window.setTimeout = ((run: () => void, delay = 0) => delay < 1000 ? start(run, delay) : 0) as typeof setTimeout
    })
    const weights = new Map<string, number>()
    page.on('requestfinished', async request => {
      if (request.resourceType() === 'script') weights.set(request.url(), (await request.sizes()).responseBodySize)
    })
    const settled = watchRequests(page)
    await page.goto(mill.url)
    await settled()
    await phone.close()
    return weights
  }
  const kilobytes = (weights: Map<string, number>) => [...weights.values()].reduce((sum, bytes) => sum + bytes, 0) / 1024

  const login = await weighStart()
  expect.soft(kilobytes(login), 'KB until the login form').toBeLessThanOrEqual(120)
  const home = await weighStart('xswxg')
  expect(kilobytes(new Map([...login, ...home])), 'KB until the first home').toBeLessThanOrEqual(200)
})

test('the app uses the replies to all requests that index.html sends, and sends equal ones later', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  await expect(phone.locator('[data-section]').first()).toBeVisible()
  const readHeaders = async () => {
    const { authorization, 'content-type': type, 'tenant-id': tenant } = (await phone.waitForRequest('**/admin/user/info')).headers()
    return { authorization, type, tenant }
  }
  const early = readHeaders()
  await phone.reload() // The first start tells index.html which back end to ask.
  await expect.poll(() => phone.evaluate(() => window.earlyReplies)).toEqual({})

  const later = readHeaders()
  await setVisibility(phone, 'hidden')
  await setVisibility(phone, 'visible')
  expect(await early).toEqual(await later)
})

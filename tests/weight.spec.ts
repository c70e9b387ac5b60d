import { expect, test } from './fixture'
import { newPhone } from './phone'
import { watchRequests } from './visits'

test('the first pages load few scripts', async ({ browser, mill }) => {
  /** Returns the compressed bytes of the scripts that a phone loads at its first start, by address. */
  async function weighStart(user?: string) {
    const phone = await newPhone(browser, mill, { user })
    const page = await phone.newPage()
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
  expect(kilobytes(new Map([...login, ...home])), 'KB until the first home').toBeLessThanOrEqual(210)
})

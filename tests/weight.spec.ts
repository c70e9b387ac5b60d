import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { watchRequests } from './visits'

/** Compressed bytes of the scripts that a start loads, by address. */
async function weighScripts(page: Page) {
  const weights = new Map<string, number>()
  page.on('requestfinished', async request => {
    if (request.resourceType() === 'script') weights.set(request.url(), (await request.sizes()).responseBodySize)
  })
  const settled = watchRequests(page)
  await page.reload()
  await settled()
  return weights
}

const kilobytes = (weights: Map<string, number>) => [...weights.values()].reduce((sum, bytes) => sum + bytes, 0) / 1024

test('the first pages load little script', async ({ openApp, signIn }) => {
  const login = await weighScripts(await openApp())
  expect(kilobytes(login), 'KB until the login form').toBeLessThanOrEqual(150)
  const home = await weighScripts(await signIn('xswxg'))
  expect(kilobytes(new Map([...login, ...home])), 'KB until the first home').toBeLessThanOrEqual(250)
})

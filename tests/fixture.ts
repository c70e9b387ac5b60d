import { expect, test as base, type Page } from '@playwright/test'
import { createWorld, type World } from '@mill/world'
import { openMill, openPhone, type Mill, type PhoneOptions } from './phone'

interface Fixtures {
  /** Start of the test in the mill's local time: `test.use({ start: '2025-06-18 09:59:00' })`. */
  start: string
  /**
   * The simulated mill behind the phones of this test. Tests can read and change it. Moving its clock also moves the
   * clocks of the phones.
   */
  world: World
  mill: Mill
  /** Opens the app on a new phone without a session. */
  openApp(options?: PhoneOptions): Promise<Page>
  /** Opens the app on a new phone with this user signed in. Several phones in one test share one mill. */
  signIn(user: string, options?: PhoneOptions): Promise<Page>
}

export const test = base.extend<Fixtures>({
  start: ['2025-06-18 14:20:00', { option: true }],

  world: async ({ start }, use) => {
    const world = createWorld({ start })
    await use(world)
    // Tests that cause faults on purpose empty `world.faults`.
    expect(world.faults, 'what went wrong at the mill and on the phones').toEqual([])
  },

  mill: async ({ world }, use) => {
    const mill = await openMill(world)
    await use(mill)
    mill.stop()
  },

  openApp: async ({ browser, mill }, use) => {
    const phones: Page[] = []
    await use(async options => {
      const phone = await openPhone(browser, mill, options)
      phones.push(phone)
      return phone
    })
    await Promise.all(phones.map(phone => phone.context().close()))
  },

  signIn: ({ openApp }, use) => use((user, options) => openApp({ ...options, user })),
})

export { expect }

import { test as base } from './fixture'
import { buildPart } from './part'
import { openMill } from './phone'

/**
 * Tests of components without a page in the app: `openApp` and `signIn` open the pages of tests/gallery. Their files
 * need `test.describe.configure({ mode: 'default' })`, so that one worker builds the gallery once.
 */
export const test = base.extend<object, { gallery: string }>({
  gallery: [async ({}, use) => {
    const { folder, remove } = await buildPart('gallery')
    await use(folder)
    remove()
  }, { scope: 'worker' }],

  mill: async ({ world, gallery }, use) => {
    const mill = await openMill(world, gallery)
    await use({ ...mill, url: `${mill.url}tests/gallery/` })
    mill.stop()
  },
})

export { expect } from './fixture'

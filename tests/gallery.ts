import { test as base } from './fixture'
import { buildPart } from './part'
import { openMill } from './phone'

/**
 * Journeys of pieces that no page of the app shows by itself: `openApp` and `signIn` lead to the pages of tests/gallery.
 * A file of them keeps to one worker, which builds the gallery once: `test.describe.configure({ mode: 'default' })`.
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

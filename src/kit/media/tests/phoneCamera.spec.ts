/*
 * Plays the phone's own camera on the media page and follows a photo into the mill's files, or a
 * refusal into the phone's settings. The gallery is built with the native camera switched on. Each
 * test signs in first, then adds a shell to that page, whose camera answers either with a path or
 * with a refusal. The outcome is read from `world` and from the shell's records.
 */
import { readFileSync } from 'node:fs'
import { files } from '@mill/world/app/files'
import { expect, test as base } from '../../../../tests/gallery'
import { buildPart } from '../../../../tests/part'
import { addShell } from '../../../../tests/shell'

/** Builds tests/gallery for phone shells that have a camera of their own. */
const test = base.extend<object, { gallery: string }>({
  gallery: [async ({}, use) => {
    const { folder, remove } = await buildPart('gallery', { VITE_NATIVE_CAMERA: 'true' })
    await use(folder)
    remove()
  }, { scope: 'worker' }],
})
// Keeps the tests of this file in order in one worker even if the configuration runs tests in
// parallel, so they share one build as long as none fails.
test.describe.configure({ mode: 'default' })

const photo = '/storage/emulated/0/DCIM/fault.jpg'

test('a photo of the phone\'s own camera reaches the mill', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'gallery/media', hasShell: true })
  const shell = await addShell(page, { camera: { path: photo } })
  const bytes = readFileSync(new URL('../../../../mill/samples/photo-1.jpg', import.meta.url))
  // The camera answers with a path alone, so the bytes must lie under that path before the first
  // tap.
  shell.files.set(photo, bytes)
  await page.getByRole('button', { name: '拍摄' }).tap()
  await page.getByRole('button', { name: '同意' }).tap()
  await page.getByRole('button', { name: '同意' }).tap()
  await page.getByRole('button', { name: 'submit' }).tap()
  // The upload goes on after the tap. Until the file arrives the length is undefined, which keeps
  // the poll waiting.
  await expect.poll(() => [...files(world).values()].find(({ original }) => original === 'fault.jpg')?.bytes.length).toBe(bytes.length)
})

test('a user who has denied the camera is offered the phone\'s settings', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'gallery/media', hasShell: true })
  const shell = await addShell(page, { camera: { refusal: 'Permission denied: android.permission.CAMERA' } })
  await page.getByRole('button', { name: '拍摄' }).tap()
  await page.getByRole('button', { name: '同意' }).tap()
  await page.getByRole('button', { name: '同意' }).tap()
  await expect(page.getByRole('dialog')).toContainText('权限未授予')
  await page.getByRole('button', { name: '去设置' }).tap()
  await expect.poll(() => shell.settings).toEqual(['app'])
  world.faults.length = 0 // The app logs the refusal to the console. The test expects it, so it isn't a fault.
})

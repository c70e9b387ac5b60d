/*
 * Uses the gallery form as a person with a phone would: picks files through the browser's chooser,
 * edits them with taps and drags, submits, and compares what `world` has stored with what was
 * picked. The photos consist of four coloured quarters, so a few pixels of a stored picture show
 * whether it was turned, cropped or scaled correctly. Uploads end some time after the tap on
 * submit, so the tests wait for the message on the page before they read the stored files.
 */
import type { Locator, Page } from '@playwright/test'
import { files } from '@mill/world/app/files'
import type { World } from '@mill/world'
import { expect, test as base } from '../../../../tests/gallery'
import { doubleTap, zoomIn } from '../../../../tests/touch'

// Tests of the attachment fields on the form of tests/gallery/Media.vue.

const test = base.extend<{ form: Page }>({
  form: async ({ signIn }, use) => use(await signIn('xswxg', { at: 'gallery/media' })),
})
test.describe.configure({ mode: 'default' })

const red = [230, 40, 40]
const green = [40, 160, 60]
const blue = [40, 70, 220]
const yellow = [240, 220, 60]

/** Returns a photo of four colours: red and green above blue and yellow. */
async function takePhoto(page: Page, name = 'photo.jpg', scale = 1) {
  // This function runs in the page, where the constants of this file don't exist, so it gets the
  // colours and the scale as arguments.
  const data = await page.evaluate(([colours, scale]) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1600 * scale, height: 1200 * scale })
    const paper = canvas.getContext('2d')!
    paper.scale(scale, scale)
    colours.forEach((colour, place) => {
      paper.fillStyle = `rgb(${colour})`
      // Places 0 and 1 make the upper row. Place 2, blue, gets x = 2 % 2 * 800 = 0 and y = 1 *
      // 600.
      paper.fillRect(place % 2 * 800, Math.floor(place / 2) * 600, 800, 600)
    })
    return canvas.toDataURL('image/jpeg', 0.95).split(',')[1]!
  }, [[red, green, blue, yellow], scale] as const)
  return { name, mimeType: 'image/jpeg', buffer: Buffer.from(data, 'base64') }
}

/** Returns a photo from a phone that was held upright. Its file lies on its side and notes that it has to be turned clockwise. */
async function takeUprightPhoto(page: Page, scale = 1) {
  const { buffer, ...photo } = await takePhoto(page, 'photo.jpg', scale)
  const note = Buffer.from('ffe100224578696600004d4d002a00000008000101120003000000010006000000000000', 'hex')
  // A JPEG starts with a two-byte marker that has to stay first, so the note goes in right behind
  // it.
  return { ...photo, buffer: Buffer.concat([buffer.subarray(0, 2), note, buffer.subarray(2)]) }
}

async function pick(form: Page, button: Locator, picked: Parameters<Awaited<ReturnType<typeof choose>>['setFiles']>[0], kind?: string) {
  await (await choose(form, button, kind)).setFiles(picked)
}

async function choose(form: Page, button: Locator, kind?: string) {
  // Starts to wait before the tap, because a chooser that opens earlier would be missed. Awaiting
  // it here would block the tap.
  const chooser = form.waitForEvent('filechooser')
  await button.tap()
  if (kind) await form.getByRole('button', { name: kind }).tap()
  return chooser
}

const editor = (form: Page) => form.getByRole('dialog')
const album = (form: Page) => form.getByRole('button', { name: '相册选图片/视频' })
const plainField = (form: Page) => form.getByRole('button', { name: '/4）' })
const submit = (form: Page) => form.getByRole('button', { name: 'submit' }).tap()

/** The mill's own files have short ids. */
const uploaded = (world: World) => [...files(world).values()].filter(({ id }) => id.length === 36)

/** Returns the size of a stored picture, and its colours at some points. */
async function look(form: Page, { bytes }: { bytes: Uint8Array }, ...points: [x: number, y: number][]) {
  return form.evaluate(async ([data, points]) => {
    const picture = await createImageBitmap(new Blob([Uint8Array.from(atob(data), letter => letter.charCodeAt(0))]))
    const paper = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
    paper.drawImage(picture, 0, 0)
    return {
      size: [picture.width, picture.height],
      colours: points.map(([x, y]) => [...paper.getImageData(x, y, 1, 1).data].slice(0, 3)),
    }
  }, [Buffer.from(bytes).toString('base64'), points] as const)
}

/**
 * JPEG shifts colours a little. A precision of -1.2 allows a difference below 10^1.2 / 2, about
 * 7.9, in each channel.
 */
const near = (colour: number[]) => colour.map(part => expect.closeTo(part, -1.2))

async function drag(form: Page, ...points: [x: number, y: number][]) {
  await form.mouse.move(...points[0]!)
  await form.mouse.down()
  for (const point of points.slice(1)) await form.mouse.move(...point, { steps: 8 })
  await form.mouse.up()
}

test('a mark is drawn on the photo exactly where the finger was, at full resolution', async ({ form, world }) => {
  await pick(form, album(form), await takeUprightPhoto(form), '选择图片')
  await editor(form).getByRole('button', { name: '标记' }).tap()
  const picture = (await form.locator('canvas').boundingBox())!
  const at = (x: number, y: number): [number, number] => [picture.x + picture.width * x, picture.y + picture.height * y]
  // In the result of 1200 x 1600 pixels, this line runs from x = 720 to x = 1080 at y = 1200.
  await drag(form, at(0.6, 0.75), at(0.9, 0.75))
  await editor(form).getByRole('button', { name: '完成' }).tap()
  await expect(form.locator('canvas')).toBeHidden()

  await submit(form)
  await expect(form.getByText('操作成功')).toBeVisible()
  await expect(form.getByRole('button', { name: 'photo.jpg' })).toHaveCount(2) // The photo stands once in the field and once in the record.
  const [stored] = uploaded(world)
  expect(stored).toMatchObject({ type: '10', original: 'photo.jpg' })
  // The first point lies on the line, the second 50 pixels above it, where the photo must still be
  // green. The others check the clockwise turn: blue, the lower left quarter of the file, is now
  // at the upper left.
  expect(await look(form, stored!, [900, 1200], [900, 1150], [300, 1200], [300, 400], [900, 400])).toEqual({
    size: [1200, 1600],
    colours: [[255, 59, 48], green, yellow, blue, red].map(near),
  })
})

test('the zoom stays when the user begins to mark a small detail', async ({ form }) => {
  await pick(form, album(form), await takePhoto(form), '选择图片')
  await editor(form).getByRole('button', { name: '标记' }).tap()
  const picture = form.locator('canvas')
  const whole = (await picture.boundingBox())!
  await zoomIn(form)
  await expect.poll(async () => (await picture.boundingBox())!.width).toBeCloseTo(2 * whole.width, 0)
  await drag(form, [150, 380], [250, 420])
  // The undo button shows that the drag was taken as a mark and didn't just move the enlarged
  // picture.
  await expect(editor(form).getByRole('button', { name: '撤销' })).toBeEnabled()
  expect((await picture.boundingBox())!.width).toBeCloseTo(2 * whole.width, 0)
})

test('a turned and cropped photo holds the selected part', async ({ form, world }) => {
  await pick(form, album(form), await takePhoto(form), '选择图片')
  await editor(form).getByRole('button', { name: '裁剪' }).tap()
  await editor(form).getByRole('button', { name: '旋转' }).tap() // The rotation puts green and yellow above red and blue.
  // The frame must have come to rest after the turn before it is measured.
  await form.waitForTimeout(400)
  const frame = (await form.locator('.frame').boundingBox())!
  // Moves the upper left corner, so that the right half and the lower three quarters of the turned
  // 1200 x 1600 pixels remain: 600 x 1200. Yellow loses its upper 400 rows, which puts its border
  // with blue at y = 400.
  await drag(form, [frame.x, frame.y], [frame.x + frame.width / 2, frame.y + frame.height / 4])
  // The first tap confirms the crop, the second one the whole edit.
  await editor(form).getByRole('button', { name: '完成' }).tap()
  await editor(form).getByRole('button', { name: '完成' }).tap()
  await expect(form.locator('canvas')).toBeHidden()

  await submit(form)
  await expect(form.getByText('操作成功')).toBeVisible()
  const { size, colours } = await look(form, uploaded(world)[0]!, [20, 20], [580, 380], [20, 420], [580, 1180])
  // The drag works in screen pixels, so the size may differ by less than 5 pixels, which is what a
  // precision of -1 means.
  expect(size).toEqual([expect.closeTo(600, -1), expect.closeTo(1200, -1)])
  expect(colours).toEqual([yellow, yellow, blue, blue].map(near))
})

test('a file that has arrived isn\'t uploaded again', async ({ form, world }) => {
  await pick(form, plainField(form), [await takePhoto(form, 'one.jpg'), await takePhoto(form, 'two.jpg')])
  let sent = 0
  // Counts the upload requests and cuts off the second, so that one file arrives and the other
  // fails.
  await form.route('**/sys-file/upload', route => ++sent === 2 ? route.abort() : route.continue())
  await submit(form)
  await expect(form.getByText('网络')).toBeVisible()
  await expect(form.getByRole('button', { name: /one.jpg|two.jpg/ })).toHaveCount(2)

  await submit(form)
  await expect(form.getByText('操作成功')).toBeVisible()
  // Two requests in the first attempt and one in the second. Sending both files again would make
  // it 4.
  expect(sent).toBe(3)
  expect(uploaded(world).map(file => file.original).sort()).toEqual(['one.jpg', 'two.jpg'])
})

test('a large photo is sent as a small upright copy, and one that can\'t be decoded as it is', async ({ form, world }) => {
  // A scale of 2.5 makes 4000 x 3000 pixels, or 3000 x 4000 upright. The stored copy has 0.48
  // times that: 1440 x 1920.
  const large = await takeUprightPhoto(form, 2.5)
  // The first 200 bytes are too few for the picture's data, so decoding fails.
  const broken = { ...large, name: 'broken.jpg', buffer: large.buffer.subarray(0, 200) }
  await pick(form, plainField(form), [large, broken])
  await submit(form)
  await expect(form.getByText('操作成功')).toBeVisible()
  const [photo, other] = ['photo.jpg', 'broken.jpg'].map(name => uploaded(world).find(({ original }) => original === name)!)
  expect(photo!.bytes.length).toBeLessThan(large.buffer.length / 2)
  expect(await look(form, photo!, [360, 480], [1080, 480], [360, 1440], [1080, 1440])).toEqual({
    size: [1440, 1920],
    colours: [blue, red, yellow, green].map(near),
  })
  expect(Buffer.from(other!.bytes)).toEqual(broken.buffer)
})

test('a field accepts files up to its limit, and only of its types', async ({ form }) => {
  const photo = await takePhoto(form)
  const large = { ...photo, name: 'large.jpg', buffer: Buffer.alloc(5 * 1024 * 1024 + 1) }
  // The first file is one byte too large and the second has a wrong type, so only the third
  // counts.
  await pick(form, plainField(form), [large, { name: 'note.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }, photo])
  await expect(form.getByText('文件超出大小限制 5MB')).toBeVisible()
  await expect(form.getByRole('button', { name: '（1/4）' })).toBeVisible()

  // Three places are free, so 0.jpg to 2.jpg are added and the last two are left out.
  await pick(form, plainField(form), Array.from({ length: 5 }, (_, place) => ({ ...photo, name: `${place}.jpg` })))
  await expect(form.getByText('最多4个文件，其余的没有添加')).toBeVisible()
  await expect(plainField(form)).toBeHidden()
  await expect(form.getByRole('button', { name: '3.jpg', exact: true })).toBeHidden()
  await form.getByRole('button', { name: '删除' }).first().tap()
  await expect(form.getByRole('button', { name: '（3/4）' })).toBeVisible()
})

test('a double tap removes one photo, not two', async ({ form }) => {
  const photo = await takePhoto(form)
  await pick(form, plainField(form), ['1.jpg', '2.jpg', '3.jpg'].map(name => ({ ...photo, name })))
  const mark = (await form.getByRole('button', { name: '删除' }).first().boundingBox())!
  // Both taps hit the same point of the screen, even if the first one has moved another photo's
  // button there.
  await doubleTap(form, mark.x + mark.width / 2, mark.y + 10)
  await expect(form.getByRole('button', { name: '（2/4）' })).toBeVisible()
})

test('the second of two fast taps on a photo doesn\'t close it again', async ({ form, world }) => {
  const photo = form.locator('.card', { hasText: 'readonly' }).locator('.face').first()
  const pictures = form.getByRole('dialog')
  await expect(photo.locator('img')).toBeVisible()
  // Stops the page's clock, so that no time passes for the page between the two taps, however
  // slowly the test runs.
  await form.clock.pauseAt(world.now().getTime() + 1000)
  await photo.tap()
  await expect(pictures).toBeVisible()
  await pictures.tap()
  await form.clock.resume()
  await form.waitForTimeout(500) // A closing layer would be gone by now.
  await expect(pictures).toBeVisible()
  // This later tap must close the layer, which shows that the earlier one was ignored for its
  // timing and not because taps do nothing.
  await pictures.tap()
  await expect(pictures).toBeHidden()
})

test('a double tap on cancel doesn\'t skip the editor of the next photo', async ({ form }) => {
  const photo = await takePhoto(form)
  await pick(form, album(form), ['1.jpg', '2.jpg'].map(name => ({ ...photo, name })), '选择图片')
  // A locator is looked up anew at each use, so these two also find the buttons in the editor of
  // the second photo.
  const [cancel, mark] = ['取消', '标记'].map(name => editor(form).getByRole('button', { name })) as [Locator, Locator]
  await expect(mark).toBeVisible()
  const { x, y } = (await cancel.boundingBox())!
  await doubleTap(form, x + 20, y + 20)
  await form.waitForTimeout(500) // A further tap would belong to the double tap.
  await expect(mark).toBeVisible()
  // One more cancel is enough, since the double tap dismissed exactly one of the two photos.
  await cancel.tap()
  await expect(editor(form)).toBeHidden()
})

test('a photo that failed to load is requested again once the network is back', async ({ form }) => {
  const address = '**/fileRedirectUrl?id=photo-1'
  await form.route(address, route => route.abort())
  const failed = form.waitForEvent('requestfailed', request => request.url().endsWith('photo-1'))
  await form.reload()
  await failed
  const first = form.locator('.card', { hasText: 'readonly' }).locator('.face').first()
  await expect(first.locator('svg')).toBeVisible()
  // Going offline and back raises the browser's `online` event. The route is removed in between,
  // so that a request made then gets through.
  await form.context().setOffline(true)
  await form.unroute(address)
  await form.context().setOffline(false)
  await expect(first.locator('img')).toBeVisible()
})

test('marking begins with the pen, even after the eraser was used', async ({ form }) => {
  await pick(form, album(form), await takePhoto(form), '选择图片')
  const button = (name: string) => editor(form).getByRole('button', { name, exact: true })
  await button('标记').tap()
  await button('橡皮').tap()
  await button('裁剪').tap()
  await button('取消').tap()
  await button('标记').tap()
  await expect(button('橡皮')).toHaveAttribute('aria-pressed', 'false')
  await expect(button('#FF3B30')).toHaveAttribute('aria-pressed', 'true')
})

test('a hidden field shows its pictures again, also once they are uploaded', async ({ form }) => {
  await pick(form, album(form), await takePhoto(form), '选择图片')
  await editor(form).getByRole('button', { name: '完成' }).tap()
  const picture = form.locator('.card').first().getByRole('button', { name: 'photo.jpg' }).locator('img')
  // decode() rejects if the image can't be read, for example because its address was released, and
  // so fails the test.
  const isSeen = () => picture.evaluate((image: HTMLImageElement) => image.decode().then(() => image.naturalWidth))
  const hideAndShow = async () => {
    await form.getByRole('button', { name: 'hide' }).tap()
    await form.getByRole('button', { name: 'show' }).tap()
  }
  await hideAndShow()
  expect(await isSeen()).toBe(1600)
  await submit(form)
  await expect(form.getByText('操作成功')).toBeVisible()
  await hideAndShow()
  expect(await isSeen()).toBe(1600)
})

test('a closed form leaves no photos in the phone\'s memory', async ({ signIn }) => {
  const form = await signIn('xswxg', { at: 'gallery/form' })
  // Changes only the hash, so that the document lives on. With a new document the blob addresses
  // would vanish anyway, and the last check would prove nothing.
  await form.evaluate(() => { location.hash = '#/gallery/media' })
  await pick(form, plainField(form), await takePhoto(form))
  const photo = await form.getByRole('button', { name: 'photo.jpg' }).locator('img').getAttribute('src')
  // Fetching a blob address succeeds until the address is released, and rejects afterwards.
  const isKept = () => form.evaluate(address => fetch(address).then(() => true, () => false), photo!)
  expect(await isKept()).toBe(true)
  await form.goBack()
  await expect(form.getByRole('heading', { name: 'Form' })).toBeVisible()
  expect(await isKept()).toBe(false)
})

test('a record shows its files, also those that failed to load at first', async ({ form, world }) => {
  // Makes requests for the file list fail until `mend` is called.
  const mend = world.switches.fail('sys-file/list')
  await form.reload()
  const files = form.locator('.card', { hasText: 'readonly' }).locator('.face')
  await expect(files).toHaveCount(6)
  await expect(files.first().locator('svg')).toBeVisible()
  mend()
  await files.first().tap()
  await expect(files).toHaveCount(6) // The back end doesn't know the file before the last one, but the field keeps it.
  await expect(files.last()).toHaveAccessibleName('medical-certificate.pdf')

  await files.nth(2).tap()
  await expect(form.getByText('3 / 3')).toBeVisible()
  // A drag to the left shows the next picture, and the first one follows the last.
  await drag(form, [300, 400], [100, 400])
  await expect(form.getByText('1 / 3')).toBeVisible()
  await form.goBack()
  await expect(editor(form)).toBeHidden()

  await files.nth(3).tap()
  // A position above 0 shows that the film is really playing.
  await expect.poll(() => form.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime)).toBeGreaterThan(0)
  await expect.poll(() => form.evaluate(() => document.fullscreenElement?.tagName)).toBe('VIDEO')
  await form.evaluate(() => document.exitFullscreen())
  await expect(editor(form)).toBeHidden()
})

test('pictures and films open over the page from a text link, and report how they were closed', async ({ form }) => {
  const button = (name: string) => form.getByRole('button', { name, exact: true })
  // The second round checks that the layer opens again after the back button has closed it.
  for (const _ of ['first', 'again']) {
    await button('preview').tap()
    await expect(form.getByText('2 / 2')).toBeVisible()
    await expect(editor(form)).not.toHaveClass(/enter/) // The back button closes the layer only once it is open.
    await form.goBack()
    await expect(editor(form)).toBeHidden()
  }
  await button('film').tap()
  await expect(editor(form).locator('video')).toBeVisible()
  await expect.poll(() => form.evaluate(() => document.fullscreenElement?.tagName)).toBe('VIDEO')
  await form.evaluate(() => document.exitFullscreen())
  await expect(editor(form)).toBeHidden()

  await button('editor').tap()
  await editor(form).getByRole('button', { name: '取消' }).tap()
  await expect(form.getByText('cancel', { exact: true })).toBeVisible()
  await button('editor').tap()
  await editor(form).getByRole('button', { name: '标记' }).tap()
  await drag(form, [150, 380], [250, 420])
  await editor(form).getByRole('button', { name: '完成' }).tap()
  await expect(form.getByText('confirm true')).toBeVisible()
  await expect(form.getByText('已保存到相册')).toBeVisible()

  await button('cropper').tap()
  await editor(form).getByRole('button', { name: '向右旋转' }).tap()
  await editor(form).getByRole('button', { name: '完成' }).tap()
  // A turn selects the whole picture again, so the cut begins at 0, 0.
  await expect(form.getByText(/"x":0,"y":0,"width":\d+,"height":\d+,"sourceWidth"/)).toBeVisible()
  await expect(form.getByRole('img', { name: 'result' })).toBeVisible()

  await button('frame').tap()
  await expect(editor(form)).toContainText('own words over the picture')
  await editor(form).getByRole('button', { name: '完成' }).tap()
  await expect(form.getByText(/"x":120,"y":160,"width":480,"height":640/)).toBeVisible() // The minimum zoom shows only the middle.
})

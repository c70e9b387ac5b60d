/*
 * Drives the comment sheet on the gallery page through taps and typing. One test follows a draft
 * through a refused send, closing, reopening and a successful send. The other runs once for each
 * way in which phones make room for the keyboard, and compares the distance between the input line
 * and the bottom of the screen.
 */
import { expect, test } from '../../../../tests/gallery'
import { message, pull } from '../../../../tests/touch'

test.describe.configure({ mode: 'default' })

test('typed text stays until it has arrived, also if the sheet is closed', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/comments', user: 'xsdcg' })
  const sheet = phone.getByRole('dialog')
  const line = sheet.getByRole('textbox')
  await expect(sheet.getByText('评论 33')).toBeVisible()

  await sheet.getByRole('button', { name: '回复', exact: true }).nth(1).tap()
  await expect(line).toHaveAttribute('placeholder', '回复 @王强')
  await line.fill('refuse')
  await sheet.getByRole('button', { name: '表情' }).tap()
  await sheet.getByRole('button', { name: '👍' }).tap()
  // Removes the emoji again, which is two UTF-16 units long. Half of it left behind would break
  // the check for exactly "refuse" below.
  await sheet.getByRole('button', { name: '删除' }).tap()
  await sheet.getByRole('button', { name: '发送' }).tap()
  await expect(message(phone)).toContainText('评论已关闭')

  await sheet.getByRole('button', { name: '取消' }).tap()
  await phone.getByRole('button', { name: 'CommentSheet' }).tap()
  await expect(line).toHaveValue('refuse')
  await expect(line).toHaveAttribute('placeholder', '回复 @王强')
  await sheet.getByRole('button', { name: '不回复了' }).tap()
  await expect(line).toHaveAttribute('placeholder', '发表评论...')
  await line.fill('谢谢师傅')
  // Scrolls down the list first, so the new comment is in view afterwards only if the sheet itself
  // scrolls to it.
  await sheet.getByRole('listitem').nth(15).scrollIntoViewIfNeeded()
  await line.press('Enter')
  await expect(sheet.getByText('谢谢师傅')).toBeInViewport()
  await expect(line).toHaveValue('')
  await expect(phone.getByText('评论 34')).toBeVisible()

  const { x, y } = (await sheet.getByRole('heading').boundingBox())!
  await pull(phone, [x, y], 150)
  await expect(sheet).toHaveCount(0)
})

for (const [phones, lay] of [
  ['lay it over the page', true],
  ['make the page shorter', false],
] as const)
  test(`the input line stays above the keyboard and doesn't jump when the emoji replace it, on phones that ${phones}`, async ({
    openApp,
  }) => {
    const phone = await openApp({ at: 'gallery/comments', user: 'xsdcg' })
    if (lay)
      await phone.evaluate(() => {
        let covered = 0
        // `useKeyboard` computes `covers` from `innerHeight` minus this height. With 300 covered
        // it gets 300, while the page keeps its size.
        Object.defineProperty(visualViewport!, 'height', { get: () => innerHeight - covered })
        Object.assign(window, {
          showKeyboard(height: number) {
            covered = height
            // Changing `covered` alone goes unnoticed, because `useKeyboard` measures only on
            // events.
            visualViewport!.dispatchEvent(new Event('resize'))
          },
        })
      })
    const showKeyboard = (height: number) =>
      lay ? phone.evaluate(`showKeyboard(${height})`) : phone.setViewportSize({ width: 390, height: 844 - height })
    const sheet = phone.getByRole('dialog')
    const line = sheet.getByRole('textbox')
    const stands = async () => {
      const { y, height } = (await line.boundingBox())!
      // Measured from the full 844 pixels even when the page is shorter. A page of 544 pixels thus
      // also gives `alone + 300`.
      return Math.round(844 - y - height)
    }

    await line.tap()
    const alone = await stands()
    await showKeyboard(300)
    await expect.poll(stands).toBe(alone + 300)
    await sheet.getByRole('button', { name: '表情' }).tap()
    // Checked once without polling, since polling would wait until a short jump is over.
    expect(await stands()).toBe(alone + 300)
    await showKeyboard(0)
    await expect.poll(stands).toBe(alone + 300)
    await sheet.getByRole('button', { name: '表情' }).tap()
    expect(await stands()).toBe(alone + 300)
    // Differs from the first height, so a line that stays at the remembered 300 fails.
    await showKeyboard(280)
    await expect.poll(stands).toBe(alone + 280)
  })

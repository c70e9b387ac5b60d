/*
 * Runs the forum in browser pages against a simulated world, at times with a writer and a reader
 * signed in at once. The tests also reach into that world directly, to slow down or drop requests,
 * to delete a post behind a reader's back and to count what was stored. They cover the life of a
 * post, comments typed during a sending, posts deleted meanwhile, the switch between kinds of
 * posts, swaps in two languages and the forum without a network.
 */
import type { Page } from '@playwright/test'
import { posts } from '@mill/world/forum/posts'
import { personBy } from '@mill/world/people/people'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, choosePhoto, goBack, leaveWhileSending, message, onTop, pullDown, tap } from '../../../../tests/touch'
import { openLogin } from '../../account/tests/loginForm'
import forms from './forms'

const postWith = (phone: Page, text: string) => onTop(phone).getByRole('listitem').filter({ hasText: text })
/**
 * The accessible name is the label, while the visible text holds the count, so toHaveText('1') on
 * such a button checks the number.
 */
const button = (phone: Page, text: string, name: string) => postWith(phone, text).getByRole('button', { name, exact: true })
const openBoard = (phone: Page, name: string) => onTop(phone).getByRole('tab', { name }).tap()

test('a post can be liked, kept, commented on and answered, until its writer deletes it', async ({ signIn, world }) => {
  const text = '接头快了一倍'
  const writer = await signIn('xswxg', { at: 'mod/main/forum' })
  await tap(writer, '发帖')
  await forms.post.fill(writer)
  await choosePhoto(writer, '相册选图片/视频')
  await forms.post.send(writer)
  await expect(postWith(writer, text).locator('img[src*=fileRedirectUrl]')).toHaveCount(3)

  const reader = await signIn('xsdcg', { at: 'mod/main/forum' })
  await openBoard(reader, '生产专区')
  await button(reader, text, '点赞').tap()
  await button(reader, text, '收藏').tap()
  await expect(button(reader, text, '收藏')).toHaveText('1')
  await button(reader, text, '评论').tap()
  const sheet = reader.getByRole('dialog')
  await sheet.getByPlaceholder('发表评论...').fill('怎么做到的？')
  await sheet.getByRole('button', { name: '表情' }).tap()
  await sheet.getByRole('button', { name: '👍', exact: true }).tap()
  // Listening has to start before the tap that opens the chooser, or the event could be missed.
  // Awaiting it here would block that tap.
  const chooser = reader.waitForEvent('filechooser')
  await sheet.getByRole('button', { name: '选择图片' }).tap()
  await answer(reader, '从相册选择')
  await (await chooser).setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await reader.screenshot() })
  await sheet.getByRole('button', { name: '发送' }).tap()
  await expect(sheet.getByText('怎么做到的？👍')).toBeVisible()
  // Addresses with avatar in them are left out, so only the picture sent with the comment counts.
  await expect(sheet.locator('.comment img[src*=fileRedirectUrl]:not([src*=avatar])')).toHaveCount(1)
  await sheet.getByRole('button', { name: '取消' }).tap()
  await expect(button(reader, text, '评论')).toHaveText('1')

  // The writer's list was read before the reader's taps, so it has to be loaded again to show
  // them.
  await pullDown(writer)
  for (const name of ['点赞', '收藏', '评论']) await expect(button(writer, text, name)).toHaveText('1')
  await button(writer, text, '评论').tap()
  await writer.getByRole('dialog').getByRole('button', { name: '回复' }).tap()
  await writer.getByPlaceholder(`回复 @${personBy(world, 'username', 'xsdcg')!.name}`).fill('多练就行')
  await writer.getByRole('dialog').getByRole('button', { name: '发送' }).tap()
  await expect(writer.getByRole('dialog').getByText('多练就行')).toBeVisible()
  await writer.getByRole('dialog').getByRole('button', { name: '取消' }).tap()

  await tap(reader, '我的论坛')
  await openBoard(reader, '我评论的')
  await expect(button(reader, text, '评论')).toHaveText('2')
  await openBoard(reader, '我收藏的')
  await expect(postWith(reader, text)).toBeVisible()

  await button(writer, text, '删除').tap()
  await answer(writer, '确定')
  await expect(postWith(writer, text)).toHaveCount(0)
  // The reader's list still shows the post, which the back end no longer has. The failed like must
  // remove it from this list, from the board of commented posts and from the forum page below.
  await button(reader, text, '点赞').tap()
  await expect(reader.getByText('该帖子已删除')).toBeVisible()
  await openBoard(reader, '我评论的')
  await expect(postWith(reader, text)).toHaveCount(0)
  await goBack(reader)
  await expect(postWith(reader, text)).toHaveCount(0)
})

test('a comment typed while the first one is sent stays in the field', async ({ signIn, world }) => {
  const { fill, held } = forms.comment
  const phone = await signIn('xsdcg', { at: 'mod/main/forum' })
  await fill(phone)
  const field = phone.getByRole('dialog').getByRole('textbox')
  world.switches.delay(1000)
  await field.press('Enter')
  await field.press('End')
  // Six characters with 300 ms each take about 1.8 s, so the answer to the first comment, held
  // back for 1 s, arrives in the middle of the typing.
  await field.pressSequentially('师傅，教教我', { delay: 300 })
  await expect.poll(() => held(world)).toBe(1)
  await expect(field).toHaveValue('师傅，教教我')
})

test('a comment typed while the first one is sent is still there when the reader has closed the comments', async ({ signIn, world }) => {
  const { fill, held } = forms.comment
  const phone = await signIn('xsdcg', { at: 'mod/main/forum' })
  await fill(phone)
  const field = phone.getByRole('dialog').getByRole('textbox')
  // Three seconds leave time to type and to close the comments before the first comment is
  // answered. The pattern limits the delay to this request.
  world.switches.delay(3000, /postComment$/)
  await field.press('Enter')
  await field.press('End')
  await field.pressSequentially('师傅，教教我')
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toContainText('后来的修改没有提交')
  await answer(phone, '确定')
  expect(await held(world)).toBe(1)
  await onTop(phone).getByRole('listitem').first().getByRole('button', { name: '评论' }).tap()
  // The locator is resolved anew, so it finds the text box of the dialog that has just been opened
  // again.
  await expect(field).toHaveValue(/师傅，教教我$/)
})

test('a post that was deleted meanwhile leaves the list when a reader taps it', async ({ signIn, world }) => {
  const text = '食堂的抓饭好吃'
  const writer = phoneOf(world, 'xswxg')
  await writer.post('forum/post', { board: 'life', content: text })
  const reader = await signIn('xsdcg', { at: 'mod/main/forum' })
  await openBoard(reader, '生活专区')
  // The list must have been read before the deletion, or the reader would never see the post to
  // tap.
  await expect(postWith(reader, text)).toBeVisible()
  await writer.delete(`forum/post/${posts(world).find(({ content }) => content === text)!.id}`)
  await button(reader, text, '点赞').tap()
  await expect(message(reader)).toHaveText('该帖子已删除')
  await expect(postWith(reader, text)).toHaveCount(0)
})

test('a text typed before a tap on 换班互助 becomes the reason, and stays in the other kinds of posts', async ({ signIn }) => {
  const phone = await signIn('zldcg', { at: 'mod/forum/forumEdit' })
  const [text, reason] = ['请输入帖子内容', '请输入换班事由'].map(hint => onTop(phone).getByPlaceholder(hint))
  await tap(phone, '提 交') // From now on, the form checks its fields at each change.
  await tap(phone, '换班互助')
  await tap(phone, '生活专区')
  await text!.fill('家里有喜事')
  await tap(phone, '换班互助')
  await expect(reason!).toHaveValue('家里有喜事')
  // From here the two fields differ: changing the reason doesn't alter the post's text, and the
  // text doesn't overwrite a reason that has been filled in.
  await reason!.fill('家里有喜事，求换班')
  await tap(phone, '生活专区')
  await expect(text!).toHaveValue('家里有喜事')
  await tap(phone, '换班互助')
  await expect(reason!).toHaveValue('家里有喜事，求换班')
})

test('an offer of the last hours of a shift can be read in every language', async ({ signIn, world }) => {
  const asker = await signIn('zldcg', { at: 'mod/forum/forumEdit?board=shiftHelp', locale: 'ug-CN' })
  const choose = async (place: number, option: 'first' | 'last' | number) => {
    await onTop(asker).locator('button.chosen').nth(place).tap()
    const tiles = asker.getByRole('dialog').locator('.tile')
    await (typeof option === 'number' ? tiles.nth(option) : tiles[option]()).tap()
  }
  await choose(0, 'first')
  await onTop(asker).getByRole('button', { name: 'سائەت', exact: true }).tap()
  // In a shift of twelve hours the starts are 0 to 11 hours after its beginning, so index 9 leaves
  // 3 hours. The last choice of length is then all 3, which the reader sees as 3小时.
  await choose(1, 9)
  await choose(2, 'last')
  await onTop(asker).locator('textarea').fill('مەكتەپتە يىغىن بار')
  await onTop(asker).locator('.actions button').tap()
  await expect(asker.getByRole('status').last()).toBeVisible()

  const reader = await signIn('zltsg', { at: 'mod/main/forum' })
  await openBoard(reader, '换班互助')
  // The reason is shown as it was written, while labels and shift names appear in the reader's
  // language because the swap is stored as fields.
  const request = postWith(reader, 'مەكتەپتە يىغىن بار')
  for (const detail of ['换班班次', '3小时', '开始时间', personBy(world, 'username', 'zldcg')!.phone]) await expect(request).toContainText(detail)
  await expect(request).toContainText(/\d\d-\d\d [早晚]班/)
})

test('without a network the forum shows the posts read last, but not to the next user', async ({ signIn, world }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/forum' })
  const post = onTop(phone).getByRole('listitem').first()
  await expect(post).toBeVisible()
  const text = (await post.locator('.text').textContent())!

  const mend = world.switches.drop('forum/post')
  await phone.reload()
  await expect(onTop(phone).getByText(/网络连接不可用/).first()).toBeVisible()
  await expect(postWith(phone, text)).toBeVisible()

  // A change of the hash alone keeps the page's memory, hence the reload that follows.
  await phone.goto('#/mod/main/me')
  await phone.reload() // The user signs out without opening the forum in this run of the app.
  await tap(phone, '退出登录')
  await answer(phone, '确定')
  await expect(phone).toHaveURL(/main\/login/)
  expect(await phone.evaluate(() => localStorage.getItem('forum'))).toBeNull()
  await (await openLogin(phone))('xswxg', 'mill1234')
  await expect(phone).toHaveURL(/main\/home/)
  await phone.goto('#/mod/main/forum')
  // Waiting for the message first makes sure that the forum has tried to load, otherwise the count
  // of 0 could pass too early.
  await expect(onTop(phone).getByText(/网络连接不可用/).first()).toBeVisible()
  await expect(postWith(phone, text)).toHaveCount(0)
  mend()
})

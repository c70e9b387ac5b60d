/*
 * Tests what users see and change on their own pages: growth points, the chosen mill and the
 * closing of an account. Actions by the same user outside the page go straight to the back end
 * through phoneOf, and the page then has to show their effect. The mill and closing steps come
 * from the form samples, so these tests follow the same path as the samples do.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, onTop, pullDown, tap } from '../../../../tests/touch'
import { openLogin } from './loginForm'
import forms from './forms'

/**
 * Drops everything but digits and the decimal point, so the figure can be used for sums.
 */
const growthOn = async (phone: Page) =>
  Number((await onTop(phone).getByRole('button', { name: '当前成长值' }).locator('.figure').textContent())!.replace(/[^\d.]/g, ''))

test('a post and a comment raise the growth points on all pages, but a sixth comment doesn\'t', async ({ signIn, world }) => {
  const phone = await signIn('new', { at: 'mod/main/me' })
  // The day of joining counts as day 1, so day 18 is 18 June.
  await expect(onTop(phone).getByText('亲，2025年6月1日入职,今天是您在澜川第 18 天')).toBeVisible()
  await expect.poll(() => growthOn(phone)).toBeGreaterThan(0)
  const before = await growthOn(phone)

  const { get, post } = phoneOf(world, 'new')
  const postId = await post('forum/post', { board: 'life', content: '第一次发帖' })
  const comment = () => post('forum/postComment', { postId, content: '欢迎大家来聊' })
  await comment()
  await pullDown(phone)
  await expect(phone.getByText('用户信息已更新')).toBeVisible()
  // The post and the comment together bring 1.1 points. Rounding to one decimal removes
  // floating-point noise: 2.2 + 1.1 gives 3.3000000000000003, which becomes 3.3.
  const now = Math.round((before + 1.1) * 10) / 10
  expect(await growthOn(phone)).toBe(now)

  await onTop(phone).getByRole('button', { name: '当前成长值' }).tap()
  await expect(onTop(phone).getByText(`当前成长值：${now}`)).toBeVisible()
  await tap(phone, '去查看')
  await expect(onTop(phone).getByText(`${now}分`).first()).toBeVisible()

  // One comment was made above, so four more make five. The points are read then, and the sixth
  // comment must leave them unchanged.
  for (let more = 0; more < 4; more++) await comment()
  const { growth } = await get('admin/userLevels/mine')
  await comment()
  expect((await get('admin/userLevels/mine')).growth).toBe(growth)
})

test('a user who works for several mills can choose one, and pages begin with it', async ({ signIn }) => {
  const phone = await signIn('syy', { at: 'mod/main/me' })
  await forms['own mill'].send(phone)
  await expect(phone.getByText('切换成功')).toBeVisible()
  await expect(onTop(phone).locator('.place')).toHaveText('纺二厂')
  // A page of another module has to open with the chosen mill already selected.
  await phone.goto('#/mod/SYZG/production/monthlyProductionDaily')
  await expect(onTop(phone).getByRole('tab', { name: '纺二厂', selected: true })).toBeVisible()
})

test('a closed account is removed from the phone, can\'t log in, and leaves its posts without a name', async ({
  openApp,
  signIn,
  world,
}) => {
  await phoneOf(world, 'visitor').post('forum/post', { board: 'life', content: '再见了各位' })
  const phone = await openApp()
  await phone.getByText('阅读并同意', { exact: true }).tap()
  await (await openLogin(phone))('visitor', 'mill1234')
  await expect(phone).toHaveURL(/main\/home/)
  await phone.goto('#/mod/main/me')
  await onTop(phone).getByText('修改密码').tap()
  await tap(phone, '注销账号')
  // Cancelling first shows that the question alone closes nothing.
  await answer(phone, '取消')
  await goBack(phone)
  await onTop(phone).getByText('修改密码').tap()
  // The answer to the closing request goes missing although the account does get closed, and the
  // app still has to report success.
  world.switches.lose('admin/user/own')
  await forms['end of the account'].send(phone)
  await expect(phone.getByText('账号注销成功')).toBeVisible()
  await expect(phone).toHaveURL(/login/)
  await expect(phone.getByPlaceholder('账号名')).toHaveValue('')
  // The reload removes the captcha recorder of the first openLogin, which a second one would
  // otherwise wrap. The consent isn't tapped again, so it has to outlast the reload.
  await phone.reload()
  const enter = await openLogin(phone)
  await enter('visitor', 'mill1234')
  await expect(phone.getByText('该账号已注销')).toBeVisible()

  const reader = await signIn('xswxg', { at: 'mod/main/forum' })
  await onTop(reader).getByRole('tab', { name: '生活专区' }).tap()
  await expect(onTop(reader).getByRole('listitem').filter({ hasText: '再见了各位' })).toContainText('未知用户')
})

/*
 * Drives the page `mod/mylife/employeeVoice` on a signed-in phone. One test sends a letter after
 * an attempt with an empty form; the other follows a draft through failed storage, a change of
 * user, sending and the reply. Filling and sending come from `forms.letter`, so the title expected
 * here is the one typed there. The second test moves time by advancing `world.clock`.
 */
import type { Page } from '@playwright/test'
import { HOUR } from '@mill/clock'
import { expect, test } from '../../../../tests/fixture'
import { answer, choosePhoto, faults, onTop, tap } from '../../../../tests/touch'
import { openLogin } from '../../account/tests/loginForm'
import forms from './forms'

async function signOut(phone: Page) {
  await phone.goto('#/mod/main/me')
  await tap(phone, '退出登录')
  await answer(phone, '确定')
}

test('the form of a letter that has arrived shows no faults', async ({ signIn }) => {
  const phone = await signIn('zldcg', { at: 'mod/mylife/employeeVoice' })
  // Sending the empty form first makes a fault appear, so the count of zero at the end shows that
  // it has gone.
  await forms.letter.send(phone)
  await expect(faults(phone).first()).toHaveText('请输入留言标题')
  await forms.letter.fill(phone)
  await forms.letter.send(phone)
  await expect(onTop(phone).getByPlaceholder('请输入留言标题')).toHaveValue('')
  await expect(faults(phone)).toHaveCount(0)
})

test('a draft of a letter is shown only to its writer, and the sent letter is answered the next day', async ({ signIn, world }) => {
  const phone = await signIn('zldcg', { at: 'mod/mylife/employeeVoice' })
  // A locator is resolved anew at each use, so this one serves for both users and after every
  // navigation.
  const title = onTop(phone).getByPlaceholder('请输入留言标题')
  const browser = await phone.context().newCDPSession(phone)
  const { origin } = new URL(phone.url())
  // With a quota of 1000 bytes the draft and its photo can't be stored, which makes the first 暂存
  // fail.
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1000 })
  await forms.letter.fill(phone)
  await choosePhoto(phone, '相册选图片/视频')
  await answer(phone, '完成')
  await tap(phone, '暂存')
  await expect(phone.getByText('暂存失败，请重试')).toBeVisible()
  // Leaving out `quotaSize` lifts the override, so the same draft can be stored by the second tap.
  await browser.send('Storage.overrideQuotaForOrigin', { origin })
  await tap(phone, '暂存')
  await expect(phone.getByText('暂存成功')).toBeVisible()
  await signOut(phone)

  const enter = await openLogin(phone)
  await enter('xswxg', 'mill1234')
  await expect(phone).toHaveURL(/main\/home/)
  await phone.goto('#/mod/mylife/employeeVoice')
  await expect(title).toHaveValue('')
  await signOut(phone)

  world.clock.advance(49 * HOUR)
  await enter('zldcg', 'mill1234')
  await expect(phone).toHaveURL(/main\/home/)
  await phone.goto('#/mod/mylife/employeeVoice')
  await expect(title).toHaveValue('浴室的水不热')
  // The photo has to come back with the draft, not just the text.
  await expect(onTop(phone).locator('img[src^="blob:"]')).toHaveCount(1)
  await forms.letter.send(phone)
  await expect(phone.getByText('提交成功')).toBeVisible()
  await expect(title).toHaveValue('')

  world.clock.advance(24 * HOUR)
  await onTop(phone).getByRole('button', { name: '历史记录' }).tap()
  const newest = onTop(phone).getByRole('listitem').first()
  await expect(newest).toContainText('浴室的水不热')
  await newest.getByRole('button', { name: '查看回复' }).tap()
  await expect(newest).toContainText('后勤部的回复')
})

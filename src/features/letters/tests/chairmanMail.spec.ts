/*
 * Follows a letter to the chairman from draft to reply, with several users on the same phone and
 * another on a second one. It reuses the steps of the form sample to fill and send the letter, so
 * the title expected here is the one that the sample types.
 */
import { HOUR } from '@mill/clock'
import { mails } from '@mill/world/letters/mail'
import { expect, test } from '../../../../tests/fixture'
import { answer, onTop, tap } from '../../../../tests/touch'
import { openLogin } from '../../account/tests/loginForm'
import forms from './forms'

const letter = forms['letter to the chairman']

test('a draft to the chairman is kept for its writer, and the reply is private unless the letter is public', async ({ signIn, world }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/chairmanMail' })
  const title = onTop(phone).getByPlaceholder('请输入留言标题')
  // Kept between changes of user: the login form is opened once, and the function it returns also
  // enters the later users.
  let enter: Awaited<ReturnType<typeof openLogin>> | undefined
  const changeUser = async (user: string) => {
    await phone.goto('#/mod/main/me')
    await tap(phone, '退出登录')
    await answer(phone, '确定')
    enter ??= await openLogin(phone)
    await enter(user, 'mill1234')
    await expect(phone).toHaveURL(/main\/home/)
    await phone.goto('#/mod/main/chairmanMail')
  }
  await letter.fill(phone)
  await tap(phone, '暂存')
  await expect(phone.getByText('暂存成功')).toBeVisible()
  await changeUser('xswxg')
  // The next user on the same phone must find an empty form, and the draft has to return with its
  // writer.
  await expect(title).toHaveValue('')
  await changeUser('xsdcg')
  await expect(title).toHaveValue('浴室的水不热')
  await letter.send(phone)
  await expect(phone.getByText('提交成功')).toBeVisible()

  // The clock moves on by a day, after which the reply is expected.
  world.clock.advance(24 * HOUR)
  await tap(phone, '历史记录')
  const newest = onTop(phone).getByRole('listitem').first()
  await newest.getByRole('button', { name: '查看回复' }).tap()
  await expect(newest).toContainText('董事长的回复')
  await expect(newest).toContainText('留言是否公开：否')

  // The last mail in the world is the letter just sent.
  const { id } = mails(world).at(-1)!
  const other = await signIn('zldcg', { at: `mod/chairmanMail/chairmanMailDetail?id=${id}` })
  await expect(other.getByText('您不能查看他人的留言')).toBeVisible()
  await other.goto('#/mod/chairmanMail/chairmanMailHistory')
  // Waits for the list to load, as the count of 0 below would also hold on an empty page.
  await expect(onTop(other).getByRole('listitem').first()).toBeVisible()
  await expect(other.getByText('浴室的水不热')).toHaveCount(0)
})

test('a look at another tab keeps the letter', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/chairmanMail' })
  await letter.fill(phone)
  await tap(phone, '首页')
  await expect(phone).toHaveURL(/main\/home/)
  await tap(phone, '董事长信箱')
  await expect(onTop(phone).getByPlaceholder('请输入留言标题')).toHaveValue('浴室的水不热')
  await expect(onTop(phone).getByRole('button', { name: '否' })).toHaveAttribute('aria-pressed', 'true')
})

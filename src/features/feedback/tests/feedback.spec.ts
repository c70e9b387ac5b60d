/*
 * Follows a suggestion from its writer to support and back, with three users signed in side by
 * side. The forms are filled in by the same samples that the shared form tests use.
 */
import { expect, test } from '../../../../tests/fixture'
import { onTop, tap } from '../../../../tests/touch'
import forms from './forms'

test('support replies to a suggestion, and only its writer can read both', async ({ signIn }) => {
  const spinner = await signIn('xsdcg', { at: 'mod/main/me' })
  await forms.suggestion.fill(spinner)
  await forms.suggestion.send(spinner)
  await expect(spinner.getByText('反馈已提交')).toBeVisible()

  const support = await signIn('support_admin', { at: 'mod/feedback/feedbackHistory' })
  await expect(onTop(support).getByRole('listitem').first()).toContainText('希望首页能显示下一个班次')
  await forms.reply.fill(support)
  await forms.reply.send(support)
  await expect(support.getByText('回复成功')).toBeVisible()

  await onTop(spinner).getByText('反馈记录').tap()
  const own = onTop(spinner).getByRole('listitem').filter({ hasText: '希望首页能显示下一个班次' })
  await own.getByRole('button', { name: '查看回复' }).tap()
  await expect(own).toContainText('下个版本就有')

  const other = await signIn('xswxg', { at: 'mod/feedback/feedbackHistory' })
  // This user sees one suggestion, not the one just written by the spinner.
  await expect(onTop(other).getByRole('listitem')).toHaveCount(1)
  // Opens the replies first; while they are folded, the check below would prove nothing.
  await tap(other, '查看回复')
  await expect(onTop(other)).not.toContainText('下个版本就有')
})

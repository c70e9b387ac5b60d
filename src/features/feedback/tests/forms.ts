/*
 * Gives two form samples for feedback, one for sending a suggestion and one for an administrator's
 * reply. In both, held counts the exact sample text in the world, so one successful sending raises
 * it by one.
 */
import { suggestions } from '@mill/world/letters/suggestions'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop } from '../../../../tests/touch'

export default {
  suggestion: {
    user: 'xsdcg',
    at: 'mod/main/me',
    async fill(phone) {
      await onTop(phone).getByText('澜川云使用建议').tap()
      await phone.getByPlaceholder(/详细描述您的建议/).fill('希望首页能显示下一个班次')
    },
    send: phone => answer(phone, '提交'),
    path: /feedback$/,
    isRepeatable: true,
    held: world => suggestions(world).filter(({ text }) => text === '希望首页能显示下一个班次').length,
  },
  reply: {
    user: 'support_admin',
    at: 'mod/feedback/feedbackHistory',
    async fill(phone) {
      // Several suggestions may offer a reply button, so the first is taken.
      await onTop(phone).getByRole('button', { name: '回复', exact: true }).first().tap()
      await phone.getByPlaceholder('请输入回复内容').fill('下个版本就有')
    },
    send: phone => answer(phone, '发送'),
    path: /feedback\/.*reply/,
    isRepeatable: true,
    held: world => suggestions(world).flatMap(({ answers }) => answers).filter(({ text }) => text === '下个版本就有').length,
  },
} satisfies FormSamples

/*
 * Describes two letter forms as data: which user opens which page, how the form is filled and
 * sent, and how the letters that arrived are counted in the simulated world. `held` finds letters
 * by the title that `fill` types, so both texts must change together.
 */
import { letters } from '@mill/world/letters/employeeVoice'
import { mails } from '@mill/world/letters/mail'
import type { FormSamples } from '../../../../tests/forms'
import { onTop, tap } from '../../../../tests/touch'

export default {
  letter: {
    user: 'zldcg',
    at: 'mod/mylife/employeeVoice',
    async fill(phone) {
      await onTop(phone).getByPlaceholder('请输入留言标题').fill('浴室的水不热')
      await onTop(phone).getByPlaceholder('请详细描述您的留言内容...').fill('西区三号楼晚上十点以后没有热水。')
    },
    send: phone => tap(phone, '提交'),
    path: /hostelFeedbackApp$/,
    listed: { in: 'hostelFeedbackApp/my/page', fields: ['id', 'title'] },
    isRepeatable: true,
    // Returns a count rather than a yes or no, so a letter that arrived twice can be told from one
    // that arrived once.
    held: world => letters(world).filter(({ title }) => title === '浴室的水不热').length,
  },
  'letter to the chairman': {
    user: 'xsdcg',
    at: 'mod/main/chairmanMail',
    async fill(phone) {
      await onTop(phone).getByPlaceholder('请输入留言标题').fill('浴室的水不热')
      await onTop(phone).getByPlaceholder('请详细描述您的建议...').fill('西区三号楼晚上十点以后没有热水。')
      await tap(phone, '否')
    },
    send: phone => tap(phone, '提交'),
    path: /admin\/chairmanMail$/,
    isRepeatable: true,
    held: world => mails(world).filter(({ title }) => title === '浴室的水不热').length,
  },
} satisfies FormSamples

/*
 * Describes how the form for a missed punch is filled in and sent, and how the user's requests are
 * counted in the back end.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { onTop, tap } from '../../../../tests/touch'

export default {
  'missed punch': {
    user: 'xskcg',
    at: 'mod/checkin/checkinApplication',
    async fill(phone) {
      await tap(phone, '因私')
      // Forgetting to punch, as a private reason, needs a witness, hence the work number in the
      // next step.
      await tap(phone, '忘记打卡')
      await onTop(phone).getByPlaceholder('请输入工号').fill('100115')
      await onTop(phone).getByPlaceholder('请详细描述补卡原因...').fill('早上着急换筒，忘了打卡')
    },
    send: phone => tap(phone, '提交'),
    path: 'startProcessInstance',
    held: async world =>
      (await phoneOf(world, 'xskcg').post('task/process-instance/queryMineStartWithCardReplacement', { current: 1, size: 100 })).total,
  },
} satisfies FormSamples

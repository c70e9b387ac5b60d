/*
 * Describes how tests fill in and send the work record form, and how they find the result in the
 * back end's list.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'

export default {
  'work record': {
    user: 'scwng',
    at: 'mod/scwng/submitDailyWorkRecord',
    // The process comes first, since choosing another one clears the chosen machines.
    async fill(phone) {
      await onTop(phone).getByRole('button', { name: '请选择' }).tap()
      await answer(phone, '末并')
      await tap(phone, '3')
      await tap(phone, '5')
      await onTop(phone).getByRole('textbox', { name: '请填写工作内容' }).fill('协助换筒，清洁胶辊')
    },
    send: phone => tap(phone, '提交'),
    path: 'dailyWorkRecord/save',
    listed: { in: 'dailyWorkRecord', fields: ['recorderName', 'description'] },
    isRepeatable: true,
    // Counts the records of June with exactly the text that `fill` enters.
    held: async world => (await phoneOf(world, 'scwng').get('mesmultidata/dailyWorkRecord/SCWNG/list', { yearMonth: '2025-06' }))
      .filter(({ description }: { description: string }) => description === '协助换筒，清洁胶辊').length,
  },
} satisfies FormSamples

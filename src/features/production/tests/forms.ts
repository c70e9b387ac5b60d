/*
 * Describes how the output correction is opened, filled in, sent and counted, so that specs can
 * run the form without knowing its fields.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { onTop } from '../../../../tests/touch'

export default {
  'output correction': {
    user: 'tjwy',
    at: 'mod/productionCorrection/mainPage',
    async fill(phone) {
      await onTop(phone).getByPlaceholder('kg').first().fill('118.5')
      await onTop(phone).getByPlaceholder('请输入').first().fill('计数器断线')
    },
    send: phone => onTop(phone).getByRole('button', { name: '同步更新' }).first().tap(),
    path: /productionIssue\/\d/,
    // Counts the finished sheets in the world's own data, within a single page of at most 500
    // records.
    async held(world) {
      const { records } = await phoneOf(world, 'tjwy').get('mesmultidata/productionIssue/page', { size: 500 })
      return records.filter((sheet: { isDone: number }) => sheet.isDone).length
    },
  },
} satisfies FormSamples

/*
 * Describes how to send a recheck of selected repairs, and how to measure its effect.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'

export default {
  'recheck of several': {
    user: 'xsgdz',
    at: 'mod/WXGDZ/repair/recheckList',
    async send(phone) {
      const box = onTop(phone).getByRole('checkbox').first()
      // A tap on a ticked box would clear it.
      if (!await box.isChecked()) await box.tap()
      await tap(phone, '复核修好')
      await answer(phone, '确定')
    },
    path: 'batchCheck',
    // Rechecked tasks leave the list, so the negated length rises: 12 to 11 gives -12 to -11.
    held: async world =>
      -(await phoneOf(world, 'xsgdz').get('admin/mesMaintenanceTask/getMonthRecheckTaskList', { yearMonth: '2025-06' })).taskList.length,
  },
} satisfies FormSamples

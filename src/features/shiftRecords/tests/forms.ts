/*
 * Describes how a repair worker sends a note and how to check that it has arrived, both by the
 * request and in the user's own notes.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { tap } from '../../../../tests/touch'
import { fillNote, problem } from './fillNote'

const shift = { planStartTimeX: '2025-06-18 10:00:00' }

export default {
  'note for the next shift': {
    user: 'zlwxg',
    at: 'mod/ShiftRecord/ShiftRecordEdit',
    fill: fillNote,
    send: phone => tap(phone, '确定'),
    path: /mesShiftHandoverRecord$/,
    listed: { in: 'getSubmitRecordHis', fields: ['id', 'problemRecord'] },
    // Counts the notes with the sample text, so a lost note gives 0 and one that was stored twice
    // gives 2.
    held: async world =>
      (await phoneOf(world, 'zlwxg').get<{ problemRecord: string }[]>('admin/mesShiftHandoverRecord/getSubmitRecordHis', shift)).filter(
        ({ problemRecord }) => problemRecord === problem,
      ).length,
  },
} satisfies FormSamples

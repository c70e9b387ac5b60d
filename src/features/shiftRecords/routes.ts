/*
 * Defines the pages for writing a note, for the received notes, for the user's own and for a
 * single one. The first three take the selected shift as their parameter, and the detail page
 * takes the id of a note. Each component is imported only when its load function runs.
 */
import { definePage } from '@/core'

// Notes that workers leave for the next shift.

export const writeNote = definePage<'selectedShiftValue'>('mod/ShiftRecord/ShiftRecordEdit', {
  title: 'shift_record_module.fillTitle',
  load: () => import('./pages/WriteNote.vue'),
})

export const receivedNotes = definePage<'selectedShiftValue'>('mod/ShiftRecord/ShiftRecordList', {
  title: 'shift_record_module.listTitle',
  load: () => import('./pages/ReceivedNotes.vue'),
})

export const ownNotes = definePage<'selectedShiftValue'>('mod/ShiftRecord/ShiftRecordHistory', {
  title: 'shift_record_module.historyTitle',
  load: () => import('./pages/OwnNotes.vue'),
})

export const noteDetail = definePage<'id'>('mod/ShiftRecord/ShiftRecordDetail', {
  title: 'shift_record_module.detailTitle',
  load: () => import('./pages/NoteDetail.vue'),
})

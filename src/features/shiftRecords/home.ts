/*
 * Maps five home sections to one card that is imported on demand; the two with withForm also pass
 * it canWrite.
 */
import { defineHomeSections } from '@/home/sections'

const notes = () => import('./cards/ReceivedNotes.vue')
const withForm = { load: notes, props: { canWrite: true } }

defineHomeSections({
  'HomeShiftRecord/XSWXG': withForm,
  'HomeShiftRecord/ZLWXG': withForm,
  'HomeShiftRecord/WXGDZ': notes,
  'HomeShiftRecord/WXDQGDZ': notes,
  'HomeShiftRecord/ZLGDZ': notes,
})

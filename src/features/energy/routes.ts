import { definePage } from '@/core'

const shiftEnergy = (path: string, byMill: boolean) =>
  definePage(path, { title: 'schedule_energe.title', load: () => import('./pages/ShiftEnergy.vue'), props: { byMill } })

export const millShiftEnergy = shiftEnergy('mod/energe/energeList', false)
export const parkShiftEnergy = shiftEnergy('mod/YQZ/energe/energeList', true)

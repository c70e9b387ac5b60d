import { definePage } from '@/core'

const shiftEnergy = (path: string) =>
  definePage(path, { title: 'schedule_energe.title', load: () => import('./pages/ShiftEnergy.vue') })

export const millShiftEnergy = shiftEnergy('mod/energe/energeList')
export const parkShiftEnergy = shiftEnergy('mod/YQZ/energe/energeList')

export const shiftPower = definePage<'currentShift' | 'processType'>('mod/XSZZ/production/shiftPowerConsumption', {
  title: 'production_module.shiftPowerConsumptionTitle',
})

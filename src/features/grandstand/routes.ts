import { definePage } from '@/core'

/** All machines of one process that the user tends in a shift. */
export const tendedMachines = definePage<'selectedShiftValue' | 'selectedProcess'>('mod/myWatch/myWatchList', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/TendedMachines.vue'),
})

import { definePage } from '@/core'

/** All machines of one process that the user tends in a shift. */
export const tendedMachines = definePage<'selectedShiftValue' | 'selectedProcess'>('mod/myWatch/myWatchList', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/TendedMachines.vue'),
})

/** A repairer's machines in a shift, with their faults. */
export const ownMachines = definePage<'shiftSchedule'>('mod/myWatchMachine/myWatchMachine', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/OwnMachines.vue'),
})

/** The numbers of the user's machines, without figures. */
export const machineNumbers = definePage<'selectedShiftValue'>('mod/HSG/watcher/moreWatcher', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/MachineNumbers.vue'),
})

// Tending of a day by person.

export const dailyTending = definePage<'workDate' | 'shift' | 'processId'>('mod/watch/dailyWatchDetail', {
  title: 'tending.daily',
  load: () => import('./pages/DailyTending.vue'),
})
export const dailyTendingOfOne = definePage<'id'>('mod/watch/dailyWatchDetailItem', {
  title: 'staffInfo.title',
  load: () => import('./pages/DailyTendingOfOne.vue'),
})

import { definePage } from '@/core'

/** All machines of one process that the user tends in a shift. */
export const tendedMachines = definePage<'selectedShiftValue' | 'selectedProcess'>('mod/myWatch/myWatchList', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/TendedMachines.vue'),
})

/** The machines that a repairer looks after in a shift, with what is wrong at each. */
export const ownMachines = definePage<'shiftSchedule'>('mod/myWatchMachine/myWatchMachine', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/OwnMachines.vue'),
})

/** Only their numbers. */
export const machineNumbers = definePage<'selectedShiftValue'>('mod/HSG/watcher/moreWatcher', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/MachineNumbers.vue'),
})

// Who has tended which machines of the mill on a day

export const dailyTending = definePage<'workDate' | 'shift' | 'processId'>('mod/watch/dailyWatchDetail', {
  title: 'tending.daily',
  load: () => import('./pages/DailyTending.vue'),
})
export const dailyTendingOfOne = definePage<'id'>('mod/watch/dailyWatchDetailItem', {
  title: 'staffInfo.title',
  load: () => import('./pages/DailyTendingOfOne.vue'),
})

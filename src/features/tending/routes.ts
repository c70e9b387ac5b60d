import { definePage } from '@/core'

/** The machines of one process that the user tends in a shift. */
export const tendedMachines = definePage<'selectedShiftValue' | 'selectedProcess'>('mod/myWatch/myWatchList', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/TendedMachines.vue'),
})

/** The machines that a repair worker looks after in a shift, with their faults. */
export const ownMachines = definePage<'shiftSchedule'>('mod/myWatchMachine/myWatchMachine', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/OwnMachines.vue'),
})

/** A list of the user's machines that shows only their numbers. */
export const machineNumbers = definePage<'selectedShiftValue'>('mod/HSG/watcher/moreWatcher', {
  title: 'my_watch_machine_module.title',
  load: () => import('./pages/MachineNumbers.vue'),
})

// The people who tended machines on a day.

export const dailyTending = definePage<'workDate' | 'shift' | 'processId'>('mod/watch/dailyWatchDetail', {
  title: 'tending.daily',
  load: () => import('./pages/DailyTending.vue'),
})
export const dailyTendingOfOne = definePage<'id'>('mod/watch/dailyWatchDetailItem', {
  title: 'staffInfo.title',
  load: () => import('./pages/DailyTendingOfOne.vue'),
})

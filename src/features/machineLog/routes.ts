import { definePage } from '@/core'

/** The alarms of a shift. */
export const alarmHistory = definePage<'planStartTimeX'>('mod/alarm/alarmHistoryList', {
  title: 'alarm_module.abnormalAlarm',
  load: () => import('./pages/AlarmHistory.vue'),
})

/** The number of alarms of each kind in a shift. */
export const alarmStatistics = definePage<'planStartTimeX'>('mod/alarm/alarmHistoryStatistics', {
  title: 'alarm_module.abnormalAlarmStatistics',
  load: () => import('./pages/AlarmStatistics.vue'),
})

export const rovingStops = definePage<'planStartTimeX'>('mod/rovingBreak/more', {
  title: 'rovingBreak.title',
  load: () => import('./pages/RovingStops.vue'),
})

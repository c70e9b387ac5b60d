import { definePage } from '@/core'

/** What the machines of a shift have called for. */
export const alarmHistory = definePage<'planStartTimeX'>('mod/alarm/alarmHistoryList', {
  title: 'alarm_module.abnormalAlarm',
  load: () => import('./pages/AlarmHistory.vue'),
})

/** How often each has. */
export const alarmStatistics = definePage<'planStartTimeX'>('mod/alarm/alarmHistoryStatistics', {
  title: 'alarm_module.abnormalAlarmStatistics',
  load: () => import('./pages/AlarmStatistics.vue'),
})

export const rovingStops = definePage<'planStartTimeX'>('mod/rovingBreak/more', {
  title: 'rovingBreak.title',
  load: () => import('./pages/RovingStops.vue'),
})

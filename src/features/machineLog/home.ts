/*
 * Maps names of home sections to cards that are imported when called for.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeAlarmList: () => import('./cards/Alarms.vue'),
  'HomeAlarmList/CPDBG': () => import('./cards/Alarms.vue'),
  'mod/rovingBreak/home': () => import('./cards/RovingStops.vue'),
})

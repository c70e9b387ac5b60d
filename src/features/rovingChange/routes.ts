/*
 * Defines the feature's pages: each has a path, a title key and a dynamic import that loads its
 * component when needed. The type argument of `definePage` names the parameters that a page takes;
 * the ranking page names none.
 */
import { definePage } from '@/core'

/** `readOnly` is "1" for users who can't start or join roving changes. */
type ShiftKeys = 'selectedShiftValue' | 'readOnly'

export const rovingChanges = definePage<ShiftKeys>('mod/HSG/rovingChange/rovingChangeList', {
  title: 'roving_change.ofTracks',
  load: () => import('./pages/RovingChanges.vue'),
})

export const rovingChangeDetail = definePage<'taskId'>('mod/HSG/rovingChange/rovingChangeDetail', {
  title: 'roving_change.detail',
  load: () => import('./pages/RovingChangeDetail.vue'),
})

export const rovingChangeHistory = definePage<ShiftKeys>('mod/HSG/rovingChange/rovingChangeHistory', {
  title: 'roving_change.history',
  load: () => import('./pages/RovingChangeHistory.vue'),
})

export const rovingChangeRanking = definePage('mod/HSG/rovingChange/rovingChangeRank', {
  title: 'roving_change.ranking',
  load: () => import('./pages/RovingChangeRanking.vue'),
})

export const rankedRovingChanges = definePage<'jobNumber' | 'shiftSchedule'>('mod/HSG/rovingChange/rovingChangeRankDetail', {
  title: 'roving_change.rankedDetail',
  load: () => import('./pages/RankedRovingChanges.vue'),
})

/**
 * Both interval pages share the title, the component and the `factoryCode` parameter, and differ
 * only in their path, so a change here affects both.
 */
const intervals = (path: string) => definePage<'factoryCode'>(path, {
  title: 'roving_change.intervals',
  load: () => import('./pages/RovingIntervals.vue'),
})

export const rovingIntervals = intervals('mod/HSG/rovingChange/rovingChangeInterval')
export const parkRovingIntervals = intervals('mod/YQZ/rovingChange/rovingChangeInterval')

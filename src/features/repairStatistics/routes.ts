/*
 * Defines the pages for rankings, finished repairs, task lists, rechecks and staff, each with its
 * path, the key of its title and a loader for its component. Small builder functions make the
 * pages that share a component and differ in path and props. The props tell that component whose
 * tasks, which period or which state to show, while the type argument of definePage names the
 * query keys of a page.
 */
import { definePage } from '@/core'
import type { TextKey } from '@/texts'
import type { TaskState } from './api'

const ranking = (path: string, among: 'own' | 'mill' | 'park') => definePage<'rankingType' | 'selectedShiftValue' | 'factoryCode'>(path, {
  title: 'home_repair_statistics.repairRanking',
  // The import runs when `load` is called, so evaluating this module doesn't load the page
  // component.
  load: () => import('./pages/RepairRanking.vue'),
  props: { among },
})

export const repairRanking = ranking('mod/repairRank/repairRanking', 'own')
export const millRepairRanking = ranking('mod/YZBZ/repair/repairRanking', 'mill')
export const parkRepairRanking = ranking('mod/YQZ/repair/repairRanking', 'park')

type RankedKeys = 'rankingType' | 'selectedShiftValue' | 'yearMonth' | 'jobNumber' | 'postName' | 'factoryCode'

/**
 * `by` and `ofPark` reach the component as props, so one component serves shifts, half days and
 * months. Without the third argument, `ofPark` is false.
 */
const tasksOf = (path: string, by: 'shift' | 'halfDay' | 'month', ofPark = false) =>
  definePage<RankedKeys>(path, { title: 'repair_module.repairDetail', load: () => import('./pages/RankedTasks.vue'), props: { by, ofPark } })

/**
 * Both `own` and `mill` below use this page for a month, so its path is defined once.
 */
const monthOfMill = tasksOf('mod/repairRank/monthRankingDetail', 'month')

/** The pages that list the tasks behind a person's rank, for a shift or a month. */
export const rankedTasks = {
  own: { day: tasksOf('mod/repairRank/rankingDetail', 'shift'), month: monthOfMill },
  mill: { day: tasksOf('mod/YZBZ/repair/rankingDetail', 'halfDay'), month: monthOfMill },
  park: {
    day: tasksOf('mod/YQZ/repair/rankingDetail', 'halfDay', true),
    month: tasksOf('mod/YQZ/repair/monthRankingDetail', 'month', true),
  },
}

type FinishedKeys = 'dayTime' | 'yearMonth' | 'selectedShiftValue' | 'factoryCode' | 'hideWorkProcedureFilter' | 'repairRole'

/**
 * `as const` keeps the title a literal type. Without it, the title would widen to string.
 */
const finished = { title: 'repair_module.taskCompletedStatsTitle', load: () => import('./pages/FinishedRepairs.vue') } as const

export const repairFinishedCount = definePage<FinishedKeys>('mod/YZBZ/repair/repairFinishedCount', finished)
export const parkRepairFinishedCount = definePage<FinishedKeys>('mod/YQZ/repair/repairFinishedCount', {
  ...finished,
  props: { ofPark: true },
})

/** The tasks that are listed: those of the user's mill, those of all mills of the park, or those for electricians. */
export type Scope = 'mill' | 'park' | 'electricians'

type StateKeys = 'selectedShiftValue' | 'factoryCode' | 'workProcedure'

/**
 * The job sets the path and the scope goes to the component: stateLists('YQZ',
 * 'park').pendingGrabList has the path mod/YQZ/repair/pendingGrabList and the props state
 * 'waiting' and scope 'park'.
 */
const stateLists = (job: 'YZBZ' | 'YQZ', scope: Scope) => {
  const list = (name: string, title: TextKey, state: TaskState) =>
    definePage<StateKeys>(`mod/${job}/repair/${name}`, { title, load: () => import('./pages/StateList.vue'), props: { state, scope } })
  return {
    repairTotalList: list('repairTotalList', 'home_repair_statistics.totalRepair', 'all'),
    manualRepairList: list('manualRepairList', 'repair_module.repairStatisticsTitle', 'manual'),
    alarmRepairList: list('alarmRepairList', 'repair_module.alarmStatisticsTitle', 'alarms'),
    pendingGrabList: list('pendingGrabList', 'home_repair_statistics.pendingGrab', 'waiting'),
    repairingList: list('repairingList', 'home_repair_statistics.repairing', 'inRepair'),
    repairedList: list('repairedList', 'home_repair_statistics.repaired', 'repaired'),
  }
}

export const millLists = stateLists('YZBZ', 'mill')
/**
 * useStateTasks reads its query through `repairTotalList` of this object for every scope and
 * state, so a key that it needs must be in StateKeys.
 */
export const parkLists = stateLists('YQZ', 'park')

/**
 * Unlike the lists above, these pages declare the shift as their one query key and pass no scope.
 */
const electricList = (name: string, title: TextKey, state: TaskState) =>
  definePage<'selectedShiftValue'>(`mod/DQGDZ/repair/${name}`, { title, load: () => import('./pages/ElectricList.vue'), props: { state } })

export const electricLists = {
  repairTotalList: electricList('repairTotalList', 'home_repair_statistics.totalRepair', 'all'),
  manualRepairList: electricList('manualRepairList', 'repair_module.repairStatisticsTitle', 'manual'),
  alarmRepairList: electricList('alarmRepairList', 'repair_module.alarmStatisticsTitle', 'alarms'),
}

export const repairTrend = definePage('mod/YQZ/repair/repairTrend', {
  title: 'repair_module.repairTrendTitle',
  load: () => import('./pages/RepairTrend.vue'),
})

export const recheckList = definePage<'yearMonth'>('mod/WXGDZ/repair/recheckList', {
  title: 'repair_module.recheckListTitle',
  load: () => import('./pages/RecheckList.vue'),
})

export const recheckFailedRank = definePage<'yearMonth'>('mod/WXGDZ/repair/recheckFailedRank', {
  title: 'recheck.failedRanking',
  load: () => import('./pages/FailedRanking.vue'),
})

/**
 * The two keys match the parameters of getFailedTasks, which asks for one person's tasks in one
 * month.
 */
export const recheckFailedDetail = definePage<'yearMonth' | 'jobNumber'>('mod/WXGDZ/repair/recheckFailedDetail', {
  title: 'recheck.failedDetail',
  load: () => import('./pages/FailedTasks.vue'),
})

export const repairStaff = definePage('mod/WXGDZ/leader/staffList', {
  title: 'leader_module.subordinateDetailTitle',
  load: () => import('./pages/RepairStaff.vue'),
})
/** `type` is "order" for grabbed tasks and "fix" for completed ones. */
export const staffTasks = definePage<'type' | 'jobNumber' | 'selectedShiftValue'>('mod/WXGDZ/repair/repairRanking', {
  title: 'repair_module.repairDetail',
  load: () => import('./pages/StaffTasks.vue'),
})

/*
 * Binds each path of the repair pages to a title key, the names of its parameters and a function
 * that loads its Vue component. Since `load` wraps a dynamic import, a page's component is
 * requested when that function runs, not when this module is imported. The type argument lists the
 * parameter names that a caller may pass; `useTaskSearch`, for one, takes such a page object and
 * hands it to `navigateTo` with the values. Some paths share a component and differ in `props`, so
 * a change to that component affects every path that loads it.
 */
import { definePage } from '@/core'

export const taskAcceptList = definePage<'selectedShiftValue'>('mod/repair/taskAcceptList', {
  title: 'repair_module.repairAcceptArea',
  load: () => import('./pages/TaskAcceptList.vue'),
})

/**
 * Loads the same component as `alarmTaskList`. The two paths differ in their title and in the
 * `alarms` prop, so `RepairTaskList.vue` has to work with either value.
 */
export const repairTaskList = definePage<'selectedShiftValue'>('mod/repair/repairTaskList', {
  title: 'repair_module.repairTaskTotalTitle',
  load: () => import('./pages/RepairTaskList.vue'),
  props: { alarms: false },
})

export const alarmTaskList = definePage<'selectedShiftValue'>('mod/repair/alarmTaskList', {
  title: 'repair_module.alarmTaskTotalTitle',
  load: () => import('./pages/RepairTaskList.vue'),
  props: { alarms: true },
})

export const taskAcceptTotalList = definePage<'selectedShiftValue'>('mod/repair/taskAcceptTotalList', {
  title: 'repair_module.repairTotalArea',
  load: () => import('./pages/TaskAcceptTotalList.vue'),
})

export const rollerRepairTaskList = definePage<'selectedShiftValue'>('mod/repair/rollerRepairTaskList', {
  title: 'repair_module.repairTaskTotalTitle',
  load: () => import('./pages/RollerRepairTaskList.vue'),
})

export const myTask = definePage<'selectedShiftValue'>('mod/task/myTask', {
  title: 'task_module.myDayTask',
  load: () => import('./pages/MyTask.vue'),
})

export const monthTask = definePage('mod/task/monthTask', {
  title: 'task_module.myMonthTask',
  load: () => import('./pages/MonthTask.vue'),
})

export const shiftCompletionRate = definePage<'selectedShiftValue' | 'defaultListType'>('mod/task/shiftCompletionRate', {
  title: 'task_module.shiftCompletionRate',
  load: () => import('./pages/ShiftCompletionRate.vue'),
})

/**
 * Shares `WorkerRanking.vue` with `repairRank`; `by` is the prop that tells the two rankings
 * apart.
 */
export const taskAcceptGrabbed = definePage<'selectedShiftValue'>('mod/repair/taskAcceptGrabbed', {
  title: 'repair_module.grabbedTaskList',
  load: () => import('./pages/WorkerRanking.vue'),
  props: { by: 'grabbed' },
})

export const repairRank = definePage<'selectedShiftValue'>('mod/repair/repairRank', {
  title: 'repair_module.repairRank',
  load: () => import('./pages/WorkerRanking.vue'),
  props: { by: 'finished' },
})

export const falseCompletionList = definePage<'yearMonth' | 'enableWorkProcedureFilter' | 'workProcedureId'>(
  'mod/repair/falseCompletionList',
  {
    title: 'rating.false',
    load: () => import('./pages/FalseCompletionList.vue'),
  },
)

/**
 * The names are also those in the page's address, as in
 * `mod/task/taskDetail?scene=recheck&taskId=…`, so renaming one here breaks addresses that still
 * use the old name.
 */
export const taskDetail = definePage<'taskId' | 'scene' | 'fromRecheck'>('mod/task/taskDetail', {
  title: 'task_module.myTaskDetail',
  load: () => import('./pages/TaskDetail.vue'),
})

export const taskAcceptDetail = definePage<'orderId' | 'id' | 'taskId'>('mod/repair/taskAcceptDetail', {
  title: 'repair_module.repairAcceptDetail',
  load: () => import('./pages/TaskAcceptDetail.vue'),
})

export const rollerRepairDetail = definePage<'taskId' | 'orderId' | 'id' | 'source'>('mod/repair/rollerRepairDetail', {
  title: 'repair_module.repairAcceptDetail',
  load: () => import('./pages/RollerRepairDetail.vue'),
})

export const faultDetail = definePage<'id'>('mod/report/faultDetail', {
  title: 'fault_module.recordDetail',
  load: () => import('./pages/FaultDetail.vue'),
})

export const repairStatDetail = definePage<'taskId'>('mod/YZBZ/repair/repairStatDetail', {
  title: 'repair_module.repairDetail',
  load: () => import('./pages/RepairStatDetail.vue'),
})

export const taskCompletedStats = definePage<'yearMonth'>('mod/repair/taskCompletedStats', {
  title: 'repair_module.taskCompletedStats',
  load: () => import('./pages/TaskCompletedStats.vue'),
})

/**
 * Takes the parameter names from each call, since they can't be inferred from the arguments.
 * `alarms` does double duty: it picks the title here and reaches the component as a prop. With `{
 * alarms: false }`, the title is `repairStatisticsTitle` and `ofMill` stays undefined, which the
 * component has to treat like false.
 */
const faultStatistics = <Keys extends string>(path: string, props: { alarms: boolean, ofMill?: boolean }) => definePage<Keys>(path, {
  title: props.alarms ? 'repair_module.alarmStatisticsTitle' : 'repair_module.repairStatisticsTitle',
  load: () => import('./pages/FaultStatistics.vue'),
  props,
})

/** `totalCount` is the number of tasks in the list from which the page was opened. */
type ShiftKeys = 'selectedShiftValue' | 'totalCount'
/**
 * These parameters match the page type that `useTaskSearch` expects for its statistics: it sends
 * the selected shift and the length of the loaded list.
 */
export const repairTaskStatistics = faultStatistics<ShiftKeys>('mod/repair/repairTaskStatistics', { alarms: false })
export const alarmTaskStatistics = faultStatistics<ShiftKeys>('mod/repair/alarmTaskStatistics', { alarms: true })

type ProcessKeys = 'selectedShiftValue' | 'workProcedureId' | 'workProcedureName' | 'factoryCode' | 'taskBusiType'
/**
 * Opens the same component as `repairTaskStatistics`, but with `ofMill` set and with parameters
 * for a process and a factory instead of `totalCount`.
 */
export const manualRepairStatistics = faultStatistics<ProcessKeys>('mod/YZBZ/repair/manualRepairStatistics', { alarms: false, ofMill: true })
export const alarmRepairStatistics = faultStatistics<ProcessKeys>('mod/YZBZ/repair/alarmRepairStatistics', { alarms: true, ofMill: true })

export const myRepairList = definePage('mod/repair/myRepairList', {
  title: 'myRepair',
  load: () => import('./pages/MyRepairList.vue'),
})

export const myRepairDetail = definePage<'taskId' | 'orderId'>('mod/repair/myRepairDetail', {
  title: 'task_module.myRepairDetail',
  load: () => import('./pages/MyRepairDetail.vue'),
})

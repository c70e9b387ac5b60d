import { definePage } from '@/core'

// The tasks of a shift or month, for those who mend

export const taskAcceptList = definePage<'selectedShiftValue'>('mod/repair/taskAcceptList', {
  title: 'repair_module.repairAcceptArea',
  load: () => import('./pages/TaskAcceptList.vue'),
})

export const repairTaskList = definePage<'selectedShiftValue'>('mod/repair/repairTaskList', {
  title: 'repair_module.repairTaskTotalTitle',
})

export const alarmTaskList = definePage<'selectedShiftValue'>('mod/repair/alarmTaskList', {
  title: 'repair_module.alarmTaskTotalTitle',
  load: () => import('./pages/AlarmTaskList.vue'),
})

export const taskAcceptTotalList = definePage<'selectedShiftValue'>('mod/repair/taskAcceptTotalList', {
  title: 'repair_module.repairTotalArea',
})

export const rollerRepairTaskList = definePage<'selectedShiftValue'>('mod/repair/rollerRepairTaskList', {
  title: 'repair_module.repairTaskTotalTitle',
})

export const myTask = definePage<'selectedShiftValue'>('mod/task/myTask', {
  title: 'task_module.myDayTask',
})

export const monthTask = definePage('mod/task/monthTask', {
  title: 'task_module.myMonthTask',
})

export const shiftCompletionRate = definePage<'selectedShiftValue' | 'defaultListType'>('mod/task/shiftCompletionRate', {
  title: 'task_module.shiftCompletionRate',
})

export const taskAcceptGrabbed = definePage<'selectedShiftValue'>('mod/repair/taskAcceptGrabbed', {
  title: 'repair_module.grabbedTaskList',
})

export const repairRank = definePage<'selectedShiftValue'>('mod/repair/repairRank', {
  title: 'repair_module.repairRank',
})

export const falseCompletionList = definePage<'yearMonth' | 'enableWorkProcedureFilter' | 'workProcedureId'>('mod/repair/falseCompletionList', {
  title: { text: '虚假修复' },
})

// One task

export const taskDetail = definePage<'taskId' | 'scene' | 'fromRecheck'>('mod/task/taskDetail', {
  title: 'task_module.myTaskDetail',
  load: () => import('./pages/TaskDetail.vue'),
})

export const taskAcceptDetail = definePage<'orderId' | 'id' | 'taskId'>('mod/repair/taskAcceptDetail', {
  title: 'repair_module.repairAcceptDetail',
})

export const rollerRepairDetail = definePage<'taskId' | 'orderId' | 'id' | 'source'>('mod/repair/rollerRepairDetail', {
  title: 'repair_module.repairAcceptDetail',
})

export const faultDetail = definePage<'id'>('mod/report/faultDetail', {
  title: 'fault_module.recordDetail',
})

export const repairStatDetail = definePage<'taskId'>('mod/YZBZ/repair/repairStatDetail', {
  title: 'repair_module.repairDetail',
})

// Figures

export const taskCompletedStats = definePage<'yearMonth'>('mod/repair/taskCompletedStats', {
  title: 'repair_module.taskCompletedStats',
})

export const repairTaskStatistics = definePage<'selectedShiftValue' | 'totalCount'>('mod/repair/repairTaskStatistics', {
  title: 'repair_module.repairStatisticsTitle',
})

export const alarmTaskStatistics = definePage<'selectedShiftValue' | 'totalCount'>('mod/repair/alarmTaskStatistics', {
  title: 'repair_module.alarmStatisticsTitle',
})

type ProcessStatisticsKeys = 'selectedShiftValue' | 'workProcedureId' | 'workProcedureName' | 'factoryCode'

export const manualRepairStatistics = definePage<ProcessStatisticsKeys>('mod/YZBZ/repair/manualRepairStatistics', {
  title: 'repair_module.repairStatisticsTitle',
})

export const alarmRepairStatistics = definePage<ProcessStatisticsKeys>('mod/YZBZ/repair/alarmRepairStatistics', {
  title: 'repair_module.alarmStatisticsTitle',
})

// Reports: of broken machines, and of machines assigned to the wrong worker

export const faultReport = definePage('mod/report/faultReport', {
  title: 'fault_module.maintenanceReport',
})

export const myRepairList = definePage('mod/repair/myRepairList', {
  title: 'myRepair',
})

export const myRepairDetail = definePage<'taskId' | 'orderId'>('mod/repair/myRepairDetail', {
  title: 'task_module.myRepairDetail',
})

export const errorReport = definePage<'selectedShiftValue' | 'processInstanceId' | 'jobType'>('mod/report/errorReport', {
  title: 'report_module.errorReport',
})

export const tendingErrorReport = definePage<'selectedShiftValue' | 'jobType'>('mod/repair/errorReport', {
  title: 'repair_module.errorReportTitle',
})

export const errorHistory = definePage('mod/report/errorHistory', {
  title: 'errorHistory',
})

export const errorDetail = definePage<'processInstanceId'>('mod/report/errorDetail', {
  title: { text: '机台错误上报详情' },
})

export {
  countFalseRepairs, countsOf, getAverageDuration, getFactoryFigures, getMyReports, getNewestAlarms, getNewestReported, getOwnFigures,
  getOwnFinished, getShiftFigures, getTask, getWorkProcedures, isRechecked, readProcessCount, recheck, withOpenTasks,
  type ShiftFigures,
} from './api'
export { taskUrl } from './api/address'
export {
  holderOf, isOpenAlarm, isOpenReport, keyOf, mendedTime, ratingText, readMaintenanceTask, sortByNeed, stateLabel, stopText, TaskClass,
  TaskStatus, tellFalseRepair, tellRecheck, tradeSide, TradeStatus, viewerOf,
  type MaintenanceTask, type Viewer,
} from './model'
export { taskColumns } from './parts/columns'
export { useOpenTask } from './parts/useOpenTask'
export { isGrabbing, useRepairActions } from './parts/useRepairActions'
export { useReportColumns } from './parts/useReportColumns'
export { useRollerColumns } from './parts/useRollerColumns'
export { useTaskList } from './parts/useTaskList'
export { keepPlaces, useTasks, type TaskLoad, type TaskRequest } from './parts/useTasks'
export { useTaskProcesses } from './parts/useTaskProcesses'
export { useTaskShift, useViewer } from './parts/viewer'

/** The parts of this feature that others use to show repair tasks. */
export { countsOf, getOwnFinished, isRechecked, readProcessCount, recheck, type ProcessCount } from './api'
export { holderOf, mendedTime, plainLabel, readMaintenanceTask, tradeSide, TradeStatus, type MaintenanceTask } from './model'
export { taskColumns } from './parts/columns'
export { useFreshTasks } from './parts/useFreshTasks'
export { useTaskList } from './parts/useTaskList'
export { useTaskProcesses } from './parts/useTaskProcesses'
export { useViewer } from './parts/viewer'

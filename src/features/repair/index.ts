/** What other features that show repair tasks build on. */
export { countsOf, type ProcessCount } from './api'
export { codeOf, plainLabel, TaskStatus, tradeSide, type MaintenanceTask } from './model'
export { taskColumns } from './parts/columns'
export { useProcessChoice } from './parts/useProcessChoice'
export { useTaskList } from './parts/useTaskList'
export { useViewer } from './parts/viewer'

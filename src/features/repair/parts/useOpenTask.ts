import { useAppFacade } from '@/core'
import { rowTarget, type MaintenanceTask, type Viewer } from '../model'
import { taskAcceptDetail, taskDetail } from '../routes'

/** Returns a function that opens a task on the page where the viewer can act on it. */
export function useOpenTask(viewer: Viewer, options?: { ownFirst?: boolean }) {
  const { navigateTo } = useAppFacade()
  return (task: MaintenanceTask) => {
    const { taskId } = task
    const target = rowTarget(task, viewer, options)
    if (target === 'other') navigateTo(taskAcceptDetail, { orderId: taskId })
    else navigateTo(taskDetail, { taskId, scene: target === 'recheck' ? 'recheck' : undefined })
  }
}

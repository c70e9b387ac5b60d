/*
 * Lists the tasks that wait for or have had a user's approval, shows one with its form, and
 * records decisions. Each handler finds tasks through the signed-in user and leaves the change
 * itself to `decide`.
 */
import { chosen, endpoints } from '../endpoints'
import { pageOf } from '../lists'
import { nodeIdOf } from '../world/workflow/request'
import { formOf } from '../world/workflow/rows'
import { decide, taskBy, taskFilter, taskRow, tasksOf } from '../world/workflow/tasks'

export default endpoints({
  'POST task/process-instance/queryTaskList': ({ world, user, body }) => {
    const { status, itemCode, keyword = '' } = body
    // A missing status counts as 0. The empty default keyword keeps every task, since any text
    // includes an empty one.
    const tasks = tasksOf(world, user, itemCode).filter(taskFilter(status ?? 0))
      .filter(({ request: { applicant } }) => `${applicant.name} ${applicant.workCode}`.includes(keyword))
    return pageOf(tasks, body, taskRow)
  },

  'GET task/task/queryTask': ({ world, user, query }) => {
    const { request, place, status } = taskBy(world, user, query.taskId)
    return { nodeId: nodeIdOf(request, place), status, formData: formOf(request) }
  },

  'POST task/task/completeTask': ({ world, user, body: { taskId, taskLocalParamMap, paramMap } }) => {
    const task = taskBy(world, user, taskId)
    // The decision arrives under a key that starts with the node's id: for a node `N3`,
    // `N3_approve_condition`.
    const agreed = chosen(paramMap?.[`${nodeIdOf(task.request, task.place)}_approve_condition`], true, false)
    decide(world, user, task, agreed, taskLocalParamMap?.approveDesc)
  },

  // Approves or rejects a reported output error (P007). Decisions on all other requests go to
  // `task/task/completeTask`.
  'POST task/completeTask': ({ world, user, body: { taskId, paramMap } }) =>
    decide(world, user, taskBy(world, user, taskId), chosen(paramMap?.approveResult, 'pass', 'reject') === 'pass', paramMap?.approveDesc),
})

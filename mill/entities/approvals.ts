/*
 * Serves the leaders' approval list: counts of waiting tasks, the list itself, one task with its
 * form, and the decision on it. Tasks are looked up through `tasksOf` or `taskBy` with the
 * signed-in user, and `decide` carries out the outcome. The two ways of completing a task differ
 * just in where the body holds the answer and its remark; both end in `decide`.
 */
import { chosen, endpoints, refuse } from '../endpoints'
import { pageOf } from '../page'
import { nodeIdOf, Status } from './workflow/request'
import { formOf } from './workflow/rows'
import { decide, taskBy, taskRow, tasksOf, type Task } from './workflow/tasks'

/** What leaders decide on. */
const itemCodes = ['P002', 'P003', 'P007', 'P008']

/** What the tabs of the approval list stand for: all, waiting, in circulation, finished. */
const filters: Record<number, (task: Task) => boolean> = {
  0: () => true,
  1: ({ status }) => status === Status.inApproval,
  2: ({ status }) => status === Status.circulating,
  3: ({ status }) => ![Status.inApproval, Status.circulating].includes(status as 1),
}

/**
 * `Number` turns '2' into 2, so text and numbers both work. An unknown status such as 7 finds no
 * filter and is refused.
 */
export const taskFilter = (status: unknown) => filters[Number(status)] ?? refuse('请求参数无效')

export default endpoints({
  'POST task/process-instance/statMineTask': ({ world, user }) =>
    itemCodes.map(itemCode => ({ itemCode, pendingCount: tasksOf(world, user, itemCode).filter(filters[1]!).length })),

  'POST task/process-instance/queryTaskList': ({ world, user, body }) => {
    const { status, itemCode, keyword = '' } = body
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
    // The key of the answer contains the node of this task. `chosen` compares strictly, so the
    // text 'true' or a missing answer is refused and can't pass for a rejection.
    const agreed = chosen(paramMap?.[`${nodeIdOf(task.request, task.place)}_approve_condition`], true, false)
    decide(world, user, task, agreed, taskLocalParamMap?.approveDesc)
  },

  // Output errors are decided on in an older way.
  'POST task/completeTask': ({ world, user, body: { taskId, paramMap } }) =>
    decide(world, user, taskBy(world, user, taskId), chosen(paramMap?.approveResult, 'pass', 'reject') === 'pass', paramMap?.approveDesc),
})

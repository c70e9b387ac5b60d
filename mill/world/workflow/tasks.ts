import { writeTime } from '../../clock'
import { refuse } from '../../endpoints'
import type { World } from '../../world'
import { avatarOf, type Person } from '../people/people'
import { approvalEffects } from './effects'
import { currentStep, isApproved, Status, taskIdOf, taskStatus, type Request, type Step } from './request'
import { formOf, ownRow } from './rows'
import { requests } from './store'

/** A step of a request, as it appears in the approvers' lists of tasks. */
export interface Task { taskId: string, request: Request, step: Step, place: number, status: number }

const tasksIn = (request: Request): Task[] => request.steps.flatMap((step, place) => {
  const isReached = request.steps.slice(0, place).every(({ decision }) => decision?.hasApproved)
  return isReached ? [{ taskId: taskIdOf(request, place), request, step, place, status: taskStatus(request, step) }] : []
})

/**
 * An approver's tasks for one kind of request. Those that wait for a decision come first, then the others. Newer
 * requests come before older ones.
 */
export const tasksOf = (world: World, approver: Person, itemCode: string): Task[] =>
  requests(world).filter(request => request.itemCode === itemCode && request.steps.some(({ approvers }) => approvers.includes(approver)))
    .flatMap(request => tasksIn(request).filter(({ step }) => step.approvers.includes(approver)))
    .sort(
      (a, b) =>
        Number(b.status === Status.inApproval) - Number(a.status === Status.inApproval)
        || b.request.started.getTime() - a.request.started.getTime(),
    )

/**
 * Functions that tell whether a task belongs to a tab of the approval list. Keyed by the number of the tab: 0 all
 * requests, 1 those that wait for the user, 2 those that wait for another approver, 3 finished ones.
 */
const filters: Record<number, (task: Task) => boolean> = {
  0: () => true,
  1: ({ status }) => status === Status.inApproval,
  2: ({ status }) => status === Status.circulating,
  3: ({ status }) => ![Status.inApproval, Status.circulating].includes(status as 1),
}

export const taskFilter = (status: unknown) => filters[Number(status)] ?? refuse('请求参数无效')

export const taskBy = (world: World, approver: Person, taskId: unknown): Task => {
  const task = requests(world).filter(({ processInstanceId }) => String(taskId).startsWith(processInstanceId)).flatMap(tasksIn)
    .find(task => task.taskId === String(taskId)) ?? refuse('审批任务不存在')
  return task.step.approvers.includes(approver) ? task : refuse('您不是审批人')
}

export function decide(world: World, by: Person, { request, step }: Task, hasApproved: boolean, opinion: unknown) {
  if (request.withdrawn) refuse('该申请已撤销')
  if (step !== currentStep(request)) refuse(step.decision ? `该申请已由${step.decision.by.name}处理` : '该申请已处理')
  const text = String(opinion ?? '').trim()
  if (!hasApproved && !text) refuse('请输入不同意原因')
  step.decision = { by, hasApproved, opinion: text, at: world.now() }
  if (isApproved(request)) approvalEffects[request.itemCode]?.(world, request)
}

export const taskRow = ({ taskId, request, status }: Task) => ({
  taskId,
  flowId: request.itemCode,
  processInstanceId: request.processInstanceId,
  status,
  businessCode: ownRow(request).businessCode,
  startTime: writeTime(request.started),
  rootUserRealName: request.applicant.name,
  rootUserJobTypeName: request.applicant.post.name,
  rootUserJobNumber: request.applicant.workCode,
  rootUserAvatarUrl: avatarOf(request.applicant),
  formData: formOf(request),
})

import { writeDay, writeTime } from '../clock'
import { chosen, endpoints, refuse } from '../endpoints'
import { pageOf } from '../page'
import type { World } from '../world'
import { avatarOf, type Person } from './people'
import { itemCodes } from './workflow/madeUp'
import { currentStep, Status, statusOf, taskStatus, type Request } from './workflow/request'
import { requestBy, requests } from './workflow/store'

const businessCode = ({ itemCode, started, processInstanceId }: Request) => `${itemCode}${writeDay(started).replaceAll('-', '')}${processInstanceId}`

const formOf = (request: Request) => ({
  ...request.form(),
  originData: JSON.stringify(request.form()),
  businessCode: businessCode(request),
  root: [{ realName: request.applicant.name, workCode: request.applicant.workCode, jobTypeName: request.applicant.post.name }],
})

// The steps as the phone draws them

const personRow = (person: Person) =>
  ({ id: person.userId, name: person.name, workCode: person.workCode, avatar: avatarOf(person), jobTypeName: person.post.name })

function flowOf(request: Request) {
  const { applicant, started, withdrawn, steps, processInstanceId } = request
  const current = currentStep(request)
  const start = {
    id: `${processInstanceId}-start`, name: '发起人', type: 0, status: 2,
    userVoList: [{ ...personRow(applicant), status: withdrawn ? 4 : 2, showTime: writeTime(withdrawn ?? started) }],
  }
  return [start, ...steps.map((step, place) => {
    const { name, approvers, decision } = step
    const waits = step === current
    return {
      id: `${processInstanceId}-${place}`,
      name: approvers.length > 1 ? `${name}-或签` : name,
      type: 1,
      status: decision ? 2 : waits ? 1 : 0,
      userVoList: approvers.map(person => person === decision?.by
        ? { ...personRow(person), status: 2, approvalResult: decision.agreed ? 'AGREE' : 'REJECTED', approveDesc: decision.opinion, showTime: writeTime(decision.at) }
        : { ...personRow(person), status: decision || waits ? 1 : 0 }),
    }
  })]
}

// The same steps as tasks of those who decide

interface Task { taskId: string; request: Request; place: number; status: number }

const tasksOf = (world: World, approver: Person, itemCode: string): Task[] =>
  requests(world).filter(request => request.itemCode === itemCode).flatMap(request =>
    request.steps.flatMap((step, place) => {
      const reached = request.steps.slice(0, place).every(({ decision }) => decision?.agreed)
      const status = taskStatus(request, step)
      return reached && step.approvers.includes(approver) ? [{ taskId: `${request.processInstanceId}-${place}`, request, place, status }] : []
    })).reverse()

/** What the tabs of the approval list stand for: all, waiting, in circulation, finished. */
const filters: Record<number, (task: Task) => boolean> = {
  0: () => true,
  1: ({ status }) => status === Status.inApproval,
  2: ({ status }) => status === Status.circulating,
  3: ({ status }) => ![Status.inApproval, Status.circulating].includes(status as 1),
}

const taskRow = ({ taskId, request, status }: Task) => ({
  taskId,
  flowId: request.itemCode,
  processInstanceId: request.processInstanceId,
  status,
  businessCode: businessCode(request),
  startTime: writeTime(request.started),
  rootUserRealName: request.applicant.name,
  rootUserJobTypeName: request.applicant.post.name,
  rootUserJobNumber: request.applicant.workCode,
  rootUserAvatarUrl: avatarOf(request.applicant),
  formData: formOf(request),
})

const own = (world: World, user: Person, { processInstanceId }: { processInstanceId?: string }) => {
  const request = requestBy(world, processInstanceId)
  return request.applicant === user ? request : refuse('只能处理自己的申请')
}

/** What people ask for is the business of themselves and those who decide on it. */
const shown = (world: World, user: Person, { processInstanceId }: { processInstanceId?: string }) => {
  const request = requestBy(world, processInstanceId)
  return [[request.applicant], ...request.steps.map(({ approvers }) => approvers)].some(people => people.includes(user))
    ? request : refuse('您不能查看该申请')
}

export default endpoints({
  'POST task/process-instance/statMineTask': ({ world, user }) =>
    itemCodes.map(itemCode => ({ itemCode, pendingCount: tasksOf(world, user, itemCode).filter(filters[1]!).length })),

  'POST task/process-instance/queryTaskList': ({ world, user, body }) => {
    const { status, itemCode, keyword = '' } = body
    const tasks = tasksOf(world, user, itemCode).filter(filters[status ?? 0] ?? refuse('请求参数无效'))
      .filter(({ request: { applicant } }) => `${applicant.name} ${applicant.workCode}`.includes(keyword))
    return pageOf(tasks, body, taskRow)
  },

  'POST task/task/completeTask': ({ world, user, body: { taskId, taskLocalParamMap, paramMap } }) => {
    const [processInstanceId, place] = String(taskId).split('-')
    const request = requestBy(world, processInstanceId)
    const step = request.steps[Number(place)] ?? refuse('审批任务不存在')
    if (!step.approvers.includes(user)) refuse('您不是审批人')
    if (step !== currentStep(request)) refuse('该申请已处理')
    const agreed = chosen(paramMap?.[`${taskId}_approve_condition`], true, false)
    step.decision = { by: user, agreed, opinion: taskLocalParamMap?.approveDesc ?? '', at: world.now() }
  },

  'GET task/process-instance/detail': ({ world, user, query }) => {
    const request = shown(world, user, query)
    return { processInstanceId: request.processInstanceId, flowId: request.itemCode, status: statusOf(request), hasReapply: request.filedAgain, formData: formOf(request) }
  },

  'POST task/process-instance/formatStartNodeShow': ({ world, user, body }) => flowOf(shown(world, user, body)),

  'POST task/task/cancelProcessInstance': ({ world, user, body }) => {
    const request = own(world, user, body)
    if (statusOf(request) !== Status.inApproval) refuse('审批已结束，不能撤销')
    request.withdrawn = world.now()
  },

  'POST task/task/deleteProcessInstance': ({ world, user, body }) => {
    const request = own(world, user, body)
    if (statusOf(request) !== Status.withdrawn) refuse('只能删除已撤销的申请')
    requests(world).splice(requests(world).indexOf(request), 1)
  },
})

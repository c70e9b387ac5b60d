/*
 * Lets people start requests, follow them, withdraw them and delete withdrawn ones. The flow id
 * that a page receives is the item code itself, and it comes back on starting to choose the
 * function that checks the form. Status is worked out from the request through statusOf, and it
 * decides what may still be done: withdrawing needs a request in approval, deleting needs one
 * already withdrawn.
 */
import { writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../page'
import type { World } from '../world'
import { checkedLeave, daysOf } from './leaveRequests'
import type { Leave } from './leaves'
import { avatarOf, type Person } from './people'
import { punchNamed, wrongPunches } from './punchCorrections'
import { Status, statusOf, type Request } from './workflow/request'
import { flowOf, ownRow } from './workflow/rows'
import { stepsFor } from './workflow/steps'
import { removeRequest, requestBy, requestsOf, startRequest } from './workflow/store'

type Query = { processInstanceId?: string }

/**
 * Stricter than shown: an approver may read a request but not withdraw or delete it.
 */
const own = (world: World, user: Person, { processInstanceId }: Query) => {
  const request = requestBy(world, processInstanceId)
  return request.applicant === user ? request : refuse('只能处理自己的申请')
}

/** What people ask for is the business of themselves and those who decide on it; rooms are that of their administrators too. */
const shown = (world: World, user: Person, { processInstanceId }: Query) => {
  const request = requestBy(world, processInstanceId)
  return mayRead(user, request) ? request : refuse('您不能查看该申请')
}

/**
 * Approvers of every step may read from the start, even if their turn has not come. For three item
 * codes an administrator may too, provided that the applicant belongs to his park.
 */
export const mayRead = (user: Person, { itemCode, applicant, steps }: Request) =>
  [[applicant], ...steps.map(({ approvers }) => approvers)].some(people => people.includes(user))
  || (['P004', 'P006', 'P009'].includes(itemCode)
    && user.post.roleCode === 'HQGLY_USER'
    && user.factory.parkCode === applicant.factory.parkCode)

const withdrawnBefore = (world: World, user: Person, itemCode: string, isLike: (request: Request) => boolean) =>
  requestsOf(world, user, itemCode).filter(request => statusOf(request) === Status.withdrawn && isLike(request))

/** Takes up a request that phones can start, once it has passed. */
const starts: Record<string, (world: World, user: Person, form: Record<string, unknown>) => void> = {
  P002(world, user, form) {
    const name = punchNamed(readJson(form.originData))
    // The form's punch is looked up among the wrong ones found for this user, so the phone cannot
    // make one up.
    if (!wrongPunches(world, user).some(punch => punch.name === name)) refuse('该打卡记录无需补卡，或已超过2日')
    // Blocks a second request only while one is in approval; after a rejection or withdrawal the
    // same punch may be asked for again.
    if (requestsOf(world, user, 'P002').some(request => request.about === name && statusOf(request) === Status.inApproval))
      refuse('该班次已发起申请，请等待审批结果')
    const before = withdrawnBefore(world, user, 'P002', ({ about }) => about === name)
    startRequest(world, 'P002', user, form, name)
    // Marked only once the new request has started; if starting it fails, the withdrawn ones stay
    // as they were.
    for (const request of before) request.filedAgain = true
  },

  P003(world, user, form) {
    // Must come before daysOf, which gets the raw form through a cast that checks nothing.
    const leave = checkedLeave(world, user, form)
    const days = daysOf(form as unknown as Leave)
    // One common day is enough: a withdrawn leave from the 3rd to the 5th matches a new one from
    // the 5th to the 6th.
    const before = withdrawnBefore(world, user, 'P003', request => daysOf(request.form() as Leave).some(day => days.includes(day)))
    startRequest(world, 'P003', user, leave)
    for (const request of before) request.filedAgain = true
  },
}

function readJson(text: unknown): object {
  try {
    // Accepts JSON text as well as a ready object. Object() turns null into an empty object, so
    // callers can read fields without a check.
    return Object(typeof text === 'string' ? JSON.parse(text) : text) as object
  } catch {
    return refuse('请求参数无效')
  }
}

/** A request that isn't sent yet, to show who would decide. */
const draft = (world: World, applicant: Person, itemCode: string): Request =>
  ({ processInstanceId: '', itemCode, applicant, started: world.now(), form: () => ({}), steps: stepsFor(world, applicant, itemCode) })

/**
 * Makes the handler for one kind of request; without a status in the body it lists them all.
 */
const history = (itemCode: string) => ({ world, user, body }: SignedInCall) =>
  pageOf(requestsOf(world, user, itemCode).filter(request => !body.status || statusOf(request) === Number(body.status)), body, ownRow)

/** How far an output error has come, in the older codes. */
const olderStatus = { [Status.inApproval]: 1, [Status.done]: 2, [Status.rejected]: 3, [Status.withdrawn]: 3 }

function olderSteps({ applicant, started, steps }: Request) {
  // Status 1 marks the start, 2 agreement, 3 refusal and 0 somebody who has yet to decide.
  const row = (person: Person, nodeName: string, status: string, at?: Date, approveDesc = '') => ({
    id: `${person.userId}-${status}`,
    nodeName,
    userName: person.name,
    userCode: person.workCode,
    avatar: avatarOf(person),
    status,
    approveDesc,
    operTime: writeTime(at),
  })
  const isRefused = steps.some(({ decision }) => decision && !decision.agreed)
  // A decided step gives one row for whoever decided, an open one a row for each approver. After a
  // refusal open steps vanish, as nobody will decide them: start, agreement and refusal make three
  // rows, however many steps were to follow.
  return [row(applicant, '发起人', '1', started), ...steps.flatMap(({ name, approvers, decision }) => decision
    ? [row(decision.by, name, decision.agreed ? '2' : '3', decision.at, decision.opinion)]
    : isRefused ? [] : approvers.map(person => row(person, name, '0')))]
}

export default endpoints({
  // Who has nobody above him gets no flow.
  'GET task/combination/group/getCurrentUserStartFlowId': ({ world, user, query: { itemCode = '' } }) =>
    stepsFor(world, user, itemCode).length ? [{ flowId: itemCode }] : [],

  'POST task/process-instance/formatStartNodeShow': ({ world, user, body }) =>
    flowOf(body.processInstanceId ? shown(world, user, body) : draft(world, user, String(body.flowId))),

  'POST task/process-instance/startProcessInstance': ({ world, user, body: { flowId, paramMap } }) =>
    (starts[flowId] ?? refuse('流程不存在'))(world, user, Object(paramMap)),

  'POST task/process-instance/queryMineStartWithLeave': history('P003'),
  'POST task/process-instance/queryMineStartWithCardReplacement': history('P002'),

  'GET task/process-instance/detail': ({ world, user, query }) => {
    const request = shown(world, user, query)
    const row = ownRow(request)
    // P007 alone is answered in the older form, where rejected and withdrawn both become 3; the
    // status after the spread replaces that of the row.
    return request.itemCode !== 'P007' ? row
      : { ...row, status: olderStatus[row.status], rootUserName: request.applicant.name, nodeRecordList: olderSteps(request) }
  },

  'POST task/task/cancelProcessInstance': ({ world, user, body }) => {
    const request = own(world, user, body)
    if (statusOf(request) !== Status.inApproval) refuse('审批已结束，不能撤销')
    // Stores the time of withdrawal and keeps the request, so that it can still be listed, filed
    // again or deleted.
    request.withdrawn = world.now()
  },

  'POST task/task/deleteProcessInstance': ({ world, user, body }) => {
    const request = own(world, user, body)
    if (statusOf(request) !== Status.withdrawn) refuse('只能删除已撤销的申请')
    removeRequest(world, request)
  },
})

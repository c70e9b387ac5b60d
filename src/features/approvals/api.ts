import { alsoNamed, anyRecord, apiGet, apiPost, listOf, listOrEmpty, number, orElse, pageOf, record, text, textOrEmpty, time, type Read, type Reader } from '@/core'
import type { PageNumber } from '@/kit'
import {
  formOf, getFlow as getStepsOf, inJson, readFields, readStep, RequestStatus, withForm,
  type ApprovalFlowNode, type ApprovalFlowUser, type RequestDetails,
} from '@/shared/approval'
import { asSent, t } from '@/texts'
import { readOutputError, type OutputError } from './outputErrors'
import { readRoomRequest, type RoomRequest } from './roomRows'
import { getRequestStatus } from './roomStates'
import type { RoomKeys } from './routes'

/** The query of a page on which leaders decide on a request. */
export type TaskQuery = Readonly<Partial<Record<RoomKeys, string>>>

export interface RequestToDecide<Form = object> extends RequestDetails<Form> {
  /** The step of the workflow that awaits the decision. */
  nodeId?: string
}

export interface Decision { agreed: boolean, opinion: string }

const readTaskFields = record({
  taskId: textOrEmpty,
  flowId: text,
  processInstanceId: text,
  status: orElse(number, 0),
  statusName: text,
  businessCode: text,
  startTime: time,
  rootUserRealName: alsoNamed(text, 'rootUserName'),
  rootUserJobTypeName: text,
  rootUserJobNumber: text,
  rootUserAvatarUrl: text,
  formData: readFields,
})
export type ApprovalTask = Read<typeof readTaskFields>
function readApprovalTask(sent: unknown) {
  const row = anyRecord(sent)
  // The applicant fills in the form, so it can't name the state.
  return row && readTaskFields({ ...withForm(row), formData: formOf(row), statusName: row.statusName })
}

/** The groups of requests in the approval list, by their numbers in its request. */
export const TaskGroup = { all: 0, pending: 1, circulating: 2, finished: 3 } as const

export const findTasks = (page: PageNumber, asked: { status: number, itemCode: string, keyword?: string }) =>
  apiPost({ url: 'task/process-instance/queryTaskList', data: { ...page, ...asked }, changesData: false }, pageOf(readApprovalTask))

export const getTask = <Form>(read: Reader<Form | undefined>) => async ({ taskId }: TaskQuery): Promise<RequestToDecide<Form> | null> => {
  const task = await apiGet({
    url: 'task/task/queryTask',
    params: { taskId, view: false },
  }, record({ nodeId: text, status: number }))
  return task ? { status: Number(task.status), nodeId: task.nodeId, form: read(formOf(task))! } : null
}

export const getTaskSteps = ({ flowId, processInstanceId, taskId }: TaskQuery) =>
  apiPost({
    url: 'task/process-instance/formatStartNodeShow',
    data: { flowId, processInstanceId, taskId },
    changesData: false,
  }, listOrEmpty(readStep))

export const getSteps = ({ processInstanceId }: TaskQuery) => getStepsOf(processInstanceId!)

/** Approves or rejects a request. The back end requires an opinion in both cases. */
export async function decide({ taskId, nodeId }: TaskQuery, request: RequestToDecide, { agreed, opinion }: Decision) {
  const step = request.nodeId || nodeId
  // Without the step, the workflow would ignore the decision and could go on its default way.
  if (!step) throw new Error(t('request_module.incomplete'))
  return apiPost({
    url: 'task/task/completeTask',
    data: {
      taskId,
      taskLocalParamMap: { approveDesc: opinion.trim() || (agreed ? asSent('同意') : '') },
      paramMap: { [`${step}_approve_condition`]: agreed },
    },
  })
}

// Requests to correct the output of a machine. Their older workflow has endpoints of its own, and other codes for the
// states.

const outputStatus: Record<string, number> = {
  0: RequestStatus.inApproval,
  1: RequestStatus.inApproval,
  pending: RequestStatus.inApproval,
  2: RequestStatus.done,
  completed: RequestStatus.done,
  3: RequestStatus.rejected,
  rejected: RequestStatus.rejected,
}

const readNode = record({
  id: alsoNamed(text, 'nodeId'), nodeName: text, userName: text, userCode: text, avatar: text, approveDesc: text,
  status: text, operTime: alsoNamed(time, 'createTime'),
})
const readNodes = inJson(listOf(readNode))

const getProcess = ({ processInstanceId }: TaskQuery) => apiGet({ url: 'task/process-instance/detail', params: { processInstanceId } }, record({
  status: text,
  rootUserName: text,
  nodeRecordList: alsoNamed(readNodes, 'processNodeRecordList'),
}))

export async function getOutputError(task: TaskQuery): Promise<RequestToDecide<OutputError> | null> {
  const process = await getProcess(task)
  if (!process) return null
  const { status = '', rootUserName } = process
  const form = readOutputError(formOf(process))!
  return { status: outputStatus[status] ?? Number(status), form: { ...form, realName: rootUserName || form.realName } }
}

export async function getOutputErrorSteps(task: TaskQuery): Promise<ApprovalFlowNode[]> {
  const process = await getProcess(task)
  return (process?.nodeRecordList ?? []).map(toStep)
}

function toStep({ id = '', nodeName: name, status = '', ...node }: Read<typeof readNode>): ApprovalFlowNode {
  const is = (...codes: string[]) => codes.includes(status)
  const person: ApprovalFlowUser = {
    id,
    name: node.userName || name,
    workCode: node.userCode,
    avatar: node.avatar,
    approveDesc: node.approveDesc,
    approvalResult: is('3', 'rejected') ? 'REJECTED' : is('2', 'approved') ? 'AGREE' : '',
    operType: is('1', 'submit') ? 'SUBMIT' : '',
    status: is('0', 'pending') ? 1 : 2,
    showTime: node.operTime,
  }
  return { id, name, status: person.status, userVoList: [person] }
}

export const decideOutputError = ({ processInstanceId, taskId }: TaskQuery, _: RequestToDecide, { agreed, opinion }: Decision) => apiPost({
  url: 'task/completeTask',
  data: { processInstanceId, taskId, paramMap: { approveResult: agreed ? 'pass' : 'reject', approveDesc: opinion } },
})

/**
 * Returns a function that loads a request for a dormitory room. The state of such a request stands in its own record,
 * not in the workflow.
 */
export const getRoomRequest = (address: string) => async ({ id }: TaskQuery): Promise<RequestToDecide<RoomRequest> | null> => {
  const request = await apiGet(`${address}/${encodeURIComponent(id!)}`, readRoomRequest)
  return request ? { status: getRequestStatus(request.approvalStatus), form: request } : null
}

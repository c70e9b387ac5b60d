import { anyRecord, apiGet, apiPost, listOf, number, orElse, pageOf, record, text, textOrEmpty, time, type Read } from '@/core'
import type { PageNumber } from '@/kit'
import {
  getFirstFilled,
  getFlow as getStepsOf,
  readFields,
  readList,
  readStep,
  RequestStatus,
  withForm,
  type ApprovalFlowNode,
  type ApprovalFlowUser,
  type Fields,
  type RequestDetails,
} from '@/shared/approval'
import { asSent } from '@/texts'
import type { RoomKeys } from './routes'

/** The query of a page on which leaders decide on a request. */
export type TaskQuery = Readonly<Partial<Record<RoomKeys, string>>>

/** A request on which a leader decides. */
export interface RequestToDecide extends RequestDetails {
  /** The step of the workflow that awaits the decision. */
  nodeId?: string
}

export interface Decision { agreed: boolean, opinion: string }

/** A row of the approval list. */
const readTaskFields = record({
  taskId: textOrEmpty,
  flowId: text,
  processInstanceId: text,
  status: orElse(number, 0),
  statusName: text,
  businessCode: text,
  startTime: time,
  rootUserRealName: text,
  rootUserName: text,
  rootUserJobTypeName: text,
  rootUserJobNumber: text,
  rootUserAvatarUrl: text,
  formData: readFields,
})
export type ApprovalTask = Read<typeof readTaskFields>
function readApprovalTask(sent: unknown) {
  const row = anyRecord(sent)
  return row && readTaskFields(withForm(row))
}

export const findTasks = (page: PageNumber, asked: { status: number, itemCode: string, keyword?: string }) =>
  apiPost({ url: 'task/process-instance/queryTaskList', data: { ...page, ...asked } }, pageOf(readApprovalTask))

export async function getTask({ taskId }: TaskQuery): Promise<RequestToDecide | null> {
  const task = await apiGet({
    url: 'task/task/queryTask',
    params: { taskId, view: false },
  }, record({ nodeId: text, status: number, formData: readFields }))
  return task ? { status: Number(task.status), nodeId: task.nodeId, form: task.formData } : null
}

export const getTaskSteps = async ({ flowId, processInstanceId, taskId }: TaskQuery) =>
  await apiPost({
    url: 'task/process-instance/formatStartNodeShow',
    data: { flowId, processInstanceId, taskId },
  }, listOf(readStep)) ?? []

export const getSteps = ({ processInstanceId }: TaskQuery) => getStepsOf(processInstanceId!)

/** Approves or rejects a request. The back end requires an opinion in both cases. */
export const decide = ({ taskId, nodeId }: TaskQuery, request: RequestToDecide, { agreed, opinion }: Decision) => apiPost({
  url: 'task/task/completeTask',
  data: {
    taskId,
    taskLocalParamMap: { approveDesc: opinion.trim() || (agreed ? asSent('同意') : '') },
    paramMap: { [`${request.nodeId ?? nodeId}_approve_condition`]: agreed },
  },
})

// Requests to correct the output of a machine. Their older workflow has endpoints of its own, and other codes for the
// states.

const outputStatus: Record<string, number> = {
  0: RequestStatus.inApproval,
  1: RequestStatus.inApproval,
  2: RequestStatus.done,
  3: RequestStatus.rejected,
}

const getProcess = ({ processInstanceId }: TaskQuery) =>
  apiGet({ url: 'task/process-instance/detail', params: { processInstanceId } }, anyRecord)

export async function getOutputError(task: TaskQuery): Promise<RequestToDecide | null> {
  const process = await getProcess(task)
  if (!process) return null
  const form = readFields(process.formData ?? process.paramMap)
  return {
    status: outputStatus[String(process.status)] ?? Number(process.status),
    form: { ...form, staffName: process.rootUserName || form.staffName },
  }
}

export async function getOutputErrorSteps(task: TaskQuery): Promise<ApprovalFlowNode[]> {
  const process = await getProcess(task)
  return readList(process?.nodeRecordList ?? process?.processNodeRecordList).map(toStep)
}

function toStep(record: Fields): ApprovalFlowNode {
  const text = (...names: string[]) => getFirstFilled(record, ...names)
  const is = (...codes: string[]) => codes.includes(String(record.status))
  const person: ApprovalFlowUser = {
    id: text('id') ?? '',
    name: text('userName', 'nodeName'),
    workCode: text('userCode'),
    avatar: text('avatar'),
    approveDesc: text('approveDesc'),
    approvalResult: is('3', 'rejected') ? 'REJECTED' : is('2', 'approved') ? 'AGREE' : '',
    operType: is('1', 'submit') ? 'SUBMIT' : '',
    status: is('0', 'pending') ? 1 : 2,
    showTime: text('operTime', 'createTime'),
  }
  return { id: text('id', 'nodeId') ?? '', name: text('nodeName'), status: person.status, userVoList: [person] }
}

export const decideOutputError = ({ processInstanceId, taskId }: TaskQuery, _: RequestToDecide, { agreed, opinion }: Decision) => apiPost({
  url: 'task/completeTask',
  data: { processInstanceId, taskId, paramMap: { approveResult: agreed ? 'pass' : 'reject', approveDesc: opinion } },
})

/**
 * Returns a function that loads a request for a dormitory room. The state of such a request stands in its own record,
 * not in the workflow.
 */
export const getRoomRequest = (address: string) => async ({ id }: TaskQuery): Promise<RequestToDecide | null> => {
  const request = await apiGet(`${address}/${encodeURIComponent(id!)}`, anyRecord)
  return request ? { status: Number(request.approvalStatus), form: request } : null
}

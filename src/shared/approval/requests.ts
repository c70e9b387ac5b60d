import { apiGet, apiPost, flag, text, textOrEmpty } from '@/core'
import { t, type TextKey } from '@/texts'
import type { Tone } from '@/kit/components/tone'
import type { Page, PageNumber } from '@/kit/data'
import type { ApprovalFlowNode } from './flow'

/** Circulating is what somebody has agreed to while the next ones decide. */
export const RequestStatus = { inApproval: 1, done: 2, circulating: 3, withdrawn: 4, rejected: 9 } as const

const labels: Record<number, { text: TextKey, tone: Tone }> = {
  [RequestStatus.inApproval]: { text: 'approval.inApproval', tone: 'waiting' },
  [RequestStatus.done]: { text: 'completed', tone: 'done' },
  [RequestStatus.circulating]: { text: 'approval_module.processing', tone: 'action' },
  [RequestStatus.withdrawn]: { text: 'approval.withdrawn', tone: 'quiet' },
  [RequestStatus.rejected]: { text: 'approval.rejected', tone: 'alarm' },
}

export function statusLabel(status: number) {
  const label = labels[status]
  return label && { ...label, text: t(label.text) }
}

/** What a request can have come to, as its back end counts it. */
export interface RequestState {
  value: string
  text: string
  tone?: Tone
  /** Has no tab of its own. */
  isRare?: boolean
}

/** One of the things that the user has asked for. */
export interface RequestRow {
  id: string
  processInstanceId?: string
  status: number
  /** Filed once more since it was withdrawn. */
  hasReapply?: boolean
}

/** What he has asked for in full. */
export interface RequestDetails {
  status: number
  /** As the form of its kind has sent it. */
  form: Fields
}

export type Fields = Record<string, unknown>

/** One of them with its form, as histories list it. */
export interface FiledRequest extends RequestRow, RequestDetails { sent: string }

interface ProcessInstance { status?: number | string, formData?: unknown, paramMap?: unknown }

export async function getRequest(processInstanceId: string): Promise<RequestDetails | null> {
  const reply = await apiGet<ProcessInstance | null>({ url: 'task/process-instance/detail', params: { processInstanceId } })
  return reply && { status: Number(reply.status), form: readFields(reply.formData ?? reply.paramMap) }
}

/** Records within a request come as they are or as their JSON text. */
export const readFields = (value: unknown): Fields => {
  const fields = readJson(value)
  return fields && typeof fields === 'object' && !Array.isArray(fields) ? fields as Fields : {}
}

/** Forms name the same in several ways: the first of these that is filled in. */
export const firstOf = (form: Fields, ...names: string[]) =>
  names.map(name => form[name]).find(value => value != null && value !== '') as string | undefined

export const readList = (value: unknown): Fields[] => {
  const list = readJson(value)
  return Array.isArray(list) ? list : []
}

function readJson(value: unknown): unknown {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

/** Of the steps through which what the user asks for goes; empty where nobody can decide for him. */
export async function getFlowId(itemCode: string) {
  const flows = await apiGet<{ flowId?: string }[] | null>({
    url: 'task/combination/group/getCurrentUserStartFlowId',
    params: { itemCode },
  })
  return flows?.[0]?.flowId ?? null
}

export const previewFlow = (flowId: string) =>
  apiPost<ApprovalFlowNode[]>({ url: 'task/process-instance/formatStartNodeShow', data: { flowId } })
export const getFlow = (processInstanceId: string) =>
  apiPost<ApprovalFlowNode[]>({ url: 'task/process-instance/formatStartNodeShow', data: { processInstanceId } })
/** The form keeps its own record as JSON text in `originData`. */
export const startRequest = (form: Fields & { originData: string }, flowId: string) =>
  apiPost({ url: 'task/process-instance/startProcessInstance', data: { flowId, paramMap: form } })

/** What the user has asked for of the kind that the endpoint `list` has. */
export const findRequests = (list: string) => async (page: PageNumber, status?: string): Promise<Page<FiledRequest>> => {
  const reply = await apiPost<Page<Fields> | null>({ url: `task/process-instance/${list}`, data: { ...page, status } })
  return { total: reply?.total ?? 0, records: (reply?.records ?? []).map(toRequest) }
}

const toRequest = (row: Fields): FiledRequest => ({
  id: textOrEmpty(row.id),
  processInstanceId: text(row.processInstanceId),
  status: Number(row.status),
  hasReapply: flag(row.hasReapply),
  sent: textOrEmpty(row.createTime),
  form: { ...row, ...filledOf(readFields(row.formData)) },
})

/** The same may stand in a row and in its form, and be empty in one of them. */
const filledOf = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => firstOf(fields, name) !== undefined))

/** A value as it was sent with a form: some come back as a number or a record. */
const asWritten = (value: unknown) => typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? '')

/** Returns the ids of the user's latest requests that equal a form. */
export const findEqualRequests = (list: string) => async (form: Fields) => {
  const { records } = await findRequests(list)({ current: 1, size: 10 })
  return records
    .filter(request => ['originData', 'remark', 'attachmentIds'].every(name => asWritten(request.form[name]) === asWritten(form[name])))
    .map(({ id }) => id)
}

export const withdrawRequest = (processInstanceId: string) =>
  apiPost({ url: 'task/task/cancelProcessInstance', data: { processInstanceId } })
export const deleteRequest = (processInstanceId: string) =>
  apiPost({ url: 'task/task/deleteProcessInstance', data: { processInstanceId } })

import { anyRecord, apiGet, apiPost, flag, listOf, pageOf, record, text, textOrEmpty } from '@/core'
import { t, type TextKey } from '@/texts'
import type { Page, PageNumber, Tone } from '@/kit'
import { readStep } from './flow'

/** The states of a request. `circulating` means that some approvers have agreed and others have yet to decide. */
export const RequestStatus = { inApproval: 1, done: 2, circulating: 3, withdrawn: 4, rejected: 9 } as const

const labels: Record<number, { text: TextKey, tone: Tone }> = {
  [RequestStatus.inApproval]: { text: 'approval.inApproval', tone: 'waiting' },
  [RequestStatus.done]: { text: 'completed', tone: 'done' },
  [RequestStatus.circulating]: { text: 'approval_module.processing', tone: 'waiting' },
  [RequestStatus.withdrawn]: { text: 'approval.withdrawn', tone: 'quiet' },
  [RequestStatus.rejected]: { text: 'approval.rejected', tone: 'alarm' },
}

export function statusLabel(status: number) {
  const label = labels[status]
  return label && { ...label, text: t(label.text) }
}

/** A status that requests of one kind can have. `value` is the back end's number. */
export interface RequestState {
  value: string
  text: string
  tone?: Tone
  /** Whether lists have no tab for this state. */
  isRare?: boolean
}

/** A request of the user in a list. */
export interface RequestRow {
  id: string
  processInstanceId?: string
  status: number
  /** Whether another request has replaced this one after it was withdrawn. */
  hasReapply?: boolean
}

/** A request with its content. */
export interface RequestDetails {
  status: number
  /** The fields as the request form sent them. */
  form: Fields
}

export type Fields = Record<string, unknown>

/** A request with its form, as the lists of earlier requests return it. */
export interface FiledRequest extends RequestRow, RequestDetails { sent: string }

export async function getRequest(processInstanceId: string): Promise<RequestDetails | null> {
  const reply = await apiGet({ url: 'task/process-instance/detail', params: { processInstanceId } }, anyRecord)
  return reply ? { status: Number(reply.status), form: readFields(reply.formData ?? reply.paramMap) } : null
}

/** Reads a record that is sent either as an object or as JSON. */
export const readFields = (value: unknown): Fields => {
  const fields = readJson(value)
  return fields && typeof fields === 'object' && !Array.isArray(fields) ? fields as Fields : {}
}

const isFilled = (value: unknown) => value !== undefined && value !== null && value !== ''

/** Returns the first of these fields that is filled in, with a number as text. Forms use several names for the same value. */
export function getFirstFilled(form: Fields, ...names: string[]) {
  const value = names.map(name => form[name]).find(isFilled)
  return (typeof value === 'number' ? String(value) : value) as string | undefined
}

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

/** Returns the id of the approval flow for the user's requests of a kind; null if nobody can approve them. */
export async function getFlowId(itemCode: string) {
  const flows = await apiGet({
    url: 'task/combination/group/getCurrentUserStartFlowId',
    params: { itemCode },
  }, listOf(record({ flowId: text })))
  return flows?.[0]?.flowId ?? null
}

const getSteps = async (data: { flowId: string } | { processInstanceId: string }) =>
  await apiPost({ url: 'task/process-instance/formatStartNodeShow', data }, listOf(readStep)) ?? []
export const previewFlow = (flowId: string) => getSteps({ flowId })
export const getFlow = (processInstanceId: string) => getSteps({ processInstanceId })

/** Starts the approval of a request. `originData` holds the form's own fields as JSON. */
export const startRequest = (form: Fields & { originData: string }, flowId: string) =>
  apiPost({ url: 'task/process-instance/startProcessInstance', data: { flowId, paramMap: form } })

/** Loads the user's requests of one kind. `list` is the name of its endpoint. */
export const findRequests = (list: string) => async (page: PageNumber, status?: string): Promise<Page<FiledRequest>> => {
  const found = await apiPost({ url: `task/process-instance/${list}`, data: { ...page, status } }, pageOf(anyRecord))
  return { ...found, records: found.records.map(toRequest) }
}

function toRequest(row: Fields): FiledRequest {
  const { id, processInstanceId, status, hasReapply, createTime } = withForm(row)
  return {
    id: textOrEmpty(id),
    processInstanceId: text(processInstanceId),
    status: Number(status),
    hasReapply: flag(hasReapply),
    sent: textOrEmpty(createTime),
    form: { ...row, ...filledOf(readFields(row.formData)) },
  }
}

/** Returns a record with its empty fields filled from its `formData`, since some endpoints send these values only there. */
export const withForm = (row: Fields): Fields => ({ ...row, ...readFields(row.formData), ...filledOf(row) })

/** Returns only the filled fields, so that an empty field of a form doesn't replace a value of its row. */
const filledOf = (fields: Fields): Fields => Object.fromEntries(Object.entries(fields).filter(([, value]) => isFilled(value)))

/** Returns a field as the form sent it. The back end returns some fields as numbers or objects. */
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

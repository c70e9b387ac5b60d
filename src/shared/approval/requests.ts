import {
  alsoNamed, anyRecord, apiGet, apiPost, displayText, fileIds, filledText, isFilled, listOf, listOrEmpty, number, oneOrMoreOf, orElse,
  pageOf, record, text, textOrEmpty, time,
  type Read, type Reader,
} from '@/core'
import { t, type TextKey } from '@/texts'
import { agreesWith, keysOf, type InfoRow, type Page, type PageNumber, type Tone } from '@/kit'
import { readStep, RequestStatus } from './flow'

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

const readApplicant = record({ realName: text, workCode: text, jobTypeName: text })

/** Reads a value that is sent either as it is or as JSON. */
export const inJson = <T>(read: Reader<T>): Reader<T> => sent => read(parse(sent))

function parse(value: unknown): unknown {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

/**
 * Reads the fields that forms of all kinds have. Each kind adds its own: `record({ ...readForm.fields, leaveDays: number })`.
 */
export const readForm = record({
  root: inJson(oneOrMoreOf(readApplicant)),
  realName: alsoNamed(text, 'staffName', 'workName', 'userName'),
  workCode: alsoNamed(text, 'staffCode'),
  jobTypeName: alsoNamed(text, 'workType'),
  businessCode: text,
  remark: text,
  attachmentIds: fileIds,
})
export type FormFields = Read<typeof readForm>

/** A request with its content. */
export interface RequestDetails<Form = FormFields> {
  status: number
  form: Form
}

/** A request with its form, as the lists of earlier requests return it. */
export interface FiledRequest<Form = FormFields> extends RequestRow, RequestDetails<Form> { createTime: string }

/** Returns the person who has filed a request. Some forms name this person in `root`, others in fields of their own. */
export function applicantOf({ root: [applicant] = [], ...form }: FormFields) {
  return {
    name: applicant?.realName || form.realName,
    workCode: applicant?.workCode || form.workCode,
    post: applicant?.jobTypeName || form.jobTypeName,
  }
}

/** The first rows of each request: status, number and applicant. `who` is the label of the applicant: 请假人, 申请人. */
export function requestRows({ status, form }: RequestDetails, who: string): InfoRow[] {
  const { name, workCode, post } = applicantOf(form)
  const state = statusLabel(status)
  return [
    { label: t('approval.status'), value: state?.text, tone: state?.tone },
    { label: t('approval.number'), value: form.businessCode },
    { label: who, value: `${displayText(name)} ${displayText(workCode)}` },
    { label: t('home_module.position'), value: post },
  ]
}

export const getRequest = <Form>(read: Reader<Form | undefined>) =>
  async (processInstanceId: string): Promise<RequestDetails<Form> | null> => {
    const reply = await apiGet({ url: 'task/process-instance/detail', params: { processInstanceId } }, anyRecord)
    return reply ? { status: Number(reply.status), form: read(formOf(reply))! } : null
  }

type Fields = Record<string, unknown>

/** Reads a record that is sent either as an object or as JSON. */
export const readFields = (value: unknown): Fields => inJson(anyRecord)(value) ?? {}

/** Returns the form of a request. Some back ends send it as `paramMap` in place of `formData`. */
export function formOf({ formData, paramMap }: Fields): Fields {
  const form = readFields(formData)
  return Object.keys(form).length ? form : readFields(paramMap)
}

export const readList = (value: unknown): Fields[] => inJson(listOf(anyRecord))(value) ?? []

/** Returns the id of the approval flow for the user's requests of a kind; null if nobody can approve them. */
export async function getFlowId(itemCode: string) {
  const flows = await apiGet({
    url: 'task/combination/group/getCurrentUserStartFlowId',
    params: { itemCode },
  }, listOf(record({ flowId: text })))
  return flows?.[0]?.flowId ?? null
}

const getSteps = (data: { flowId: string } | { processInstanceId: string }) =>
  apiPost({ url: 'task/process-instance/formatStartNodeShow', data, changesData: false }, listOrEmpty(readStep))
export const previewFlow = (flowId: string) => getSteps({ flowId })
export const getFlow = (processInstanceId: string) => getSteps({ processInstanceId })

/** The fields that all sent forms have. `originData` holds the form's own fields as JSON. */
interface SentForm { originData: string, remark: string, attachmentIds: string }

export const startRequest = (form: SentForm, flowId: string) =>
  apiPost({ url: 'task/process-instance/startProcessInstance', data: { flowId, paramMap: form } })

const findRows = (list: string, page: PageNumber, status?: string) =>
  apiPost({ url: `task/process-instance/${list}`, data: { ...page, status }, changesData: false }, pageOf(anyRecord))

/** Reads whether another request has replaced this one. Some back ends send the id of the other request. */
export const isReplaced = (sent: unknown) => !!filledText(sent)

const readRow = record({ id: textOrEmpty, processInstanceId: text, status: orElse(number, 0), hasReapply: isReplaced, createTime: orElse(time, '') })

/** Loads the user's requests of one kind. `list` is the name of its endpoint. */
export const findRequests = <Form>(list: string, read: Reader<Form | undefined>) =>
  async (page: PageNumber, status?: string): Promise<Page<FiledRequest<Form>>> => {
    const found = await findRows(list, page, status)
    return { ...found, records: found.records.map(row => ({ ...readRow(withForm(row))!, form: read(formIn(row))! })) }
  }

/** Returns a record with its empty fields filled from its form, since some endpoints send these values only there. */
export const withForm = (row: Fields): Fields => ({ ...row, ...formOf(row), ...filledOf(row) })

/** Returns the form of a listed request. Some endpoints send its fields only in the row. */
const formIn = (row: Fields): Fields => ({ ...row, ...filledOf(formOf(row)) })

/** Returns only the filled fields, so that an empty field of a form doesn't replace a value of its row. */
const filledOf = (fields: Fields): Fields => Object.fromEntries(Object.entries(fields).filter(([, value]) => isFilled(value)))

/**
 * Returns a function that finds the keys of the user's requests that equal a sent form. `subjectOf` returns what the
 * request is about, such as the days of a leave. It takes forms that `read` has read, since back ends may write them
 * differently than they were sent.
 */
export function findEqualRequests<Form extends FormFields>(
  list: string,
  read: Reader<Form | undefined>,
  subjectOf: (form: Form) => object,
) {
  const find = findRequests(list, read)
  const comparedFields = (form: Form): Fields => ({ ...subjectOf(form), remark: form.remark, attachmentIds: form.attachmentIds })
  return async (sent: SentForm) => {
    // The page is long, since an old request that moves up after another one was deleted would count as new.
    const { records } = await find({ current: 1, size: 100 })
    const isEqual = agreesWith(comparedFields(read(sent)!))
    return keysOf(records.filter(({ form }) => isEqual(comparedFields(form))))
  }
}

export const withdrawRequest = (processInstanceId: string) =>
  apiPost({ url: 'task/task/cancelProcessInstance', data: { processInstanceId } })
export const deleteRequest = (processInstanceId: string) =>
  apiPost({ url: 'task/task/deleteProcessInstance', data: { processInstanceId } })

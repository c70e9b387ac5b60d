import { apiGet, apiPost, idAsSent, listOrEmpty, orElse, pageOf, record, text, textOrEmpty, type Read } from '@/core'
import { agreesWith, keysOf, mapFileIdToUrl, type Page, type PageNumber } from '@/kit'
import { openDocument } from '@/platform/media'
import { kinds, readAgreedRequest, readApplication, readRequestTask, type AgreedRequest, type Application, type Kind } from './model'

/** A document that users have to accept before they can send a request about a room. */
const readNotice = record({
  id: orElse(idAsSent, ''),
  fileId: text,
  fileName: text,
})
export type Notice = Read<typeof readNotice>

export const getNotices = (businessTypes: string) =>
  apiGet({ url: 'hostel/hostelFileSign/listByBusinessType', params: { businessTypes } }, listOrEmpty(readNotice))

export async function openNotice({ fileId, fileName }: Notice) {
  if (!fileId) return
  const [file] = await apiGet({ url: 'admin/sys-file/list', params: { ids: fileId } }, listOrEmpty(record({ id: textOrEmpty, original: text })))
  if (file) await openDocument(mapFileIdToUrl(file.id), fileName || file.original)
}

/** The fields of a sent request by which it is found again. */
export type SentRequest = Partial<Record<'applyDesc' | 'changeReason' | 'normalAttach', string>>

export const apply = (kind: Kind, form: object) => apiPost({ url: `hostel/${kinds[kind].address}/${kinds[kind].apply}`, data: form })

/** Returns the user's own requests about rooms, of one kind. */
export async function findOwn(kind: Kind, workCode: string, page: PageNumber, approvalStatus?: string): Promise<Page<Application>> {
  const found = await apiGet({
    url: `hostel/${kinds[kind].address}/history`, params: { ...page, workCode, approvalStatus },
  }, pageOf(readApplication))
  return { ...found, records: found.records.map(row => ({ ...row, status: Number(row.approvalStatus) })) }
}

/** Returns the keys of the resident's latest requests that have the same values as `form`. */
export async function findEqualRequests(kind: Kind, workCode: string, { applyDesc, changeReason, normalAttach }: SentRequest) {
  const { records } = await findOwn(kind, workCode, { current: 1, size: 10 })
  const isEqual = agreesWith({ applyDesc: applyDesc ?? changeReason, normalAttach })
  return keysOf(records.filter(row => isEqual({ ...row })))
}

interface AgreedKey { kind: Kind, month: string, states: string }

export const findAgreed = (page: PageNumber, { kind, month, states }: AgreedKey): Promise<Page<AgreedRequest>> =>
  apiGet({
    url: `hostel/${kinds[kind].address}/pageMobile`, params: { ...page, month, approvalStatusStr: states },
  }, pageOf(readAgreedRequest))

/** Returns the requests with one status, such as those that wait for a decision, from all days up to `createTime`. */
export const findTasks = (page: PageNumber, asked: { itemCode: string, status: number, createTime: string }) =>
  apiPost({ url: 'hostel/hostelTask/queryTaskList', data: { ...page, ...asked }, changesData: false }, pageOf(readRequestTask))

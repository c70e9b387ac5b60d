import { apiGet, apiPost } from '@/core'
import { mapFileIdToUrl, type Page, type PageNumber } from '@/kit'
import type { Fields } from '@/shared/approval'
import { syscall } from '@/platform'
import { kinds, type AgreedRequest, type Application, type Kind, type RequestTask } from './model'

/** A document that people have to agree to before they ask. */
export interface Notice { id: string | number, fileId?: string, fileName?: string }

export const getNotices = async (businessTypes: string) =>
  await apiGet<Notice[] | null>({ url: 'hostel/hostelFileSign/listByBusinessType', params: { businessTypes } }) ?? []

export async function openNotice({ fileId, fileName }: Notice) {
  if (!fileId) return
  const [file] = await apiGet<{ id: string, original?: string }[] | null>({ url: 'admin/sys-file/list', params: { ids: fileId } }) ?? []
  if (file) await syscall(588, mapFileIdToUrl(file.id), fileName || file.original || '')
}

export const apply = (kind: Kind, form: Fields) => apiPost({ url: `hostel/${kinds[kind].address}/${kinds[kind].apply}`, data: form })

/** What somebody has asked for himself. */
export async function findOwn(kind: Kind, workCode: string, page: PageNumber, approvalStatus?: string): Promise<Page<Application>> {
  const reply = await apiGet<Page<Application & { approvalStatus: number | string }> | null>({
    url: `hostel/${kinds[kind].address}/history`, params: { ...page, workCode, approvalStatus },
  })
  return { total: reply?.total ?? 0, records: (reply?.records ?? []).map(row => ({ ...row, status: Number(row.approvalStatus) })) }
}

/** Returns the ids of a resident's latest requests that equal a form. */
export async function findEqualRequests(kind: Kind, workCode: string, form: Fields) {
  const { records } = await findOwn(kind, workCode, { current: 1, size: 10 })
  return records
    .filter(({ applyDesc, changeReason, normalAttach }) =>
      (applyDesc || changeReason || '') === (form.applyDesc ?? form.changeReason ?? '')
      && (normalAttach || '') === (form.normalAttach ?? ''))
    .map(({ id }) => id)
}

interface AgreedKey { kind: Kind, month: string, states: string }

export async function findAgreed(page: PageNumber, { kind, month, states }: AgreedKey): Promise<Page<AgreedRequest>> {
  const reply = await apiGet<{ page?: Page<AgreedRequest> | null } | null>({
    url: `hostel/${kinds[kind].address}/pageMobile`, params: { ...page, month, approvalStatusStr: states },
  })
  return reply?.page ?? { records: [], total: 0 }
}

/** Those of all days up to `createTime`. */
export const findTasks = (page: PageNumber, asked: { itemCode: string, status: number, createTime: string }) =>
  apiPost<Page<RequestTask>>({ url: 'hostel/hostelTask/queryTaskList', data: { ...page, ...asked } })

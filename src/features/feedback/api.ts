import { apiGet, apiPost, path } from '@/core'
import { isSince, type Page, type PageNumber } from '@/kit'
import type { LetterRecord } from '@/shared/letters'

/** What somebody has said of the app: its text stands in the title. */
export interface Suggestion extends LetterRecord {
  workCode?: string | null
}

export const findSuggestions = (page: PageNumber, { keyword }: { keyword?: string }) =>
  apiGet<Page<Suggestion>>({ url: 'admin/feedback/page', params: { ...page, keyword } })

export const suggest = (content: string) => apiPost({ url: 'admin/feedback', data: { content } })

export const reply = ({ id, content }: { id: string, content: string }) =>
  apiPost({ url: path`admin/feedback/${id}/reply`, data: { content } })

const latest = async () => (await findSuggestions({ current: 1, size: 50 }, {})).records

export const isSuggested = async (content: string, at: Date) =>
  (await latest()).some(({ title, createTime }) => title === content && isSince(createTime, at))

export const isReplied = async ({ id, content }: { id: string, content: string }, at: Date) =>
  (await latest()).some(one => one.id === id && one.replies?.some(({ reply, updateTime }) => reply === content && isSince(updateTime, at)))

import { apiGet, apiPost, path } from '@/core'
import type { Page, PageNumber } from '@/kit'
import type { LetterRecord } from '@/shared/letters'

/** A suggestion about the app. Its text is stored in the title. */
export interface Suggestion extends LetterRecord {
  workCode?: string | null
}

export const findSuggestions = (page: PageNumber, { keyword }: { keyword?: string }) =>
  apiGet<Page<Suggestion>>({ url: 'admin/feedback/page', params: { ...page, keyword } })

export const suggest = (content: string) => apiPost({ url: 'admin/feedback', data: { content } })

export const reply = ({ id, content }: { id: string, content: string }) =>
  apiPost({ url: path`admin/feedback/${id}/reply`, data: { content } })

const latest = async () => (await findSuggestions({ current: 1, size: 50 }, {})).records

export const findEqualSuggestions = async (content: string) =>
  (await latest()).filter(({ title }) => title === content).map(({ id }) => id)

/** Returns the places of equal replies to a suggestion. */
export async function findEqualReplies({ id, content }: { id: string, content: string }) {
  const replies = (await latest()).find(one => one.id === id)?.replies ?? []
  return replies.flatMap(({ reply }, place) => reply === content ? place : [])
}

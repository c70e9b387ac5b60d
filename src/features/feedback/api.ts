import { apiGet, apiPost, pageOf, path, record, text, type Read } from '@/core'
import type { PageNumber } from '@/kit'
import { readLetter } from '@/shared/letters'

/** A suggestion about the app. The back end returns it like a letter, with the whole text in the title. */
const readSuggestion = record({ ...readLetter.fields, workCode: text })
export type Suggestion = Read<typeof readSuggestion>

export const findSuggestions = (page: PageNumber, { keyword }: { keyword?: string }) =>
  apiGet({ url: 'admin/feedback/page', params: { ...page, keyword } }, pageOf(readSuggestion))

export const suggest = (content: string) => apiPost({ url: 'admin/feedback', data: { content } })

export const reply = ({ id, content }: { id: string, content: string }) =>
  apiPost({ url: path`admin/feedback/${id}/reply`, data: { content } })

const latest = async () => (await findSuggestions({ current: 1, size: 50 }, {})).records

export const findEqualSuggestions = async (content: string) =>
  (await latest()).filter(({ title }) => title === content).map(({ id }) => id)

/** Returns the positions of the replies to a suggestion that equal `content`. */
export async function findEqualReplies({ id, content }: { id: string, content: string }) {
  const replies = (await latest()).find(one => one.id === id)?.replies ?? []
  return replies.flatMap(({ reply }, place) => reply === content ? place : [])
}

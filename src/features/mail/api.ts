import { apiGet, apiPost, path } from '@/core'
import type { Page, PageNumber } from '@/kit'
import type { LetterRecord, NewLetter } from '@/shared/letters'

export const writeToChairman = (letter: NewLetter) => apiPost({ url: 'admin/chairmanMail', data: letter })

/** The user's letters, and the public ones. */
export const findMail = (page: PageNumber, { keyWord }: { keyWord?: string }) =>
  apiGet<Page<LetterRecord>>({ url: 'admin/chairmanMail/page', params: { ...page, keyWord } })

export const getMail = (id: string) => apiGet<LetterRecord | null>(path`admin/chairmanMail/${id}`)

export async function findEqualMail({ title, info }: NewLetter) {
  const { records } = await findMail({ current: 1, size: 20 }, { keyWord: title })
  return records.filter(letter => letter.title === title && letter.info === info).map(({ id }) => id)
}

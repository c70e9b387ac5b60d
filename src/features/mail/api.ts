import { apiGet, apiPost, pageOf, path } from '@/core'
import type { PageNumber } from '@/kit'
import { readLetter, type NewLetter } from '@/shared/letters'

export const writeToChairman = (letter: NewLetter) => apiPost({ url: 'admin/chairmanMail', data: letter })

/** Returns a page of the letters to the chairman: the user's own and the public ones. */
export const findMail = (page: PageNumber, { keyWord }: { keyWord?: string }) =>
  apiGet({ url: 'admin/chairmanMail/page', params: { ...page, keyWord } }, pageOf(readLetter))

export const getMail = (id: string) => apiGet(path`admin/chairmanMail/${id}`, readLetter)

export async function findEqualMail({ title, info }: NewLetter) {
  const { records } = await findMail({ current: 1, size: 20 }, { keyWord: title })
  return records.filter(letter => letter.title === title && letter.info === info).map(({ id }) => id)
}

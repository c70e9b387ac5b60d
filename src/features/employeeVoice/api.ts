import { apiGet, apiPost, path, type SessionInfo } from '@/core'
import type { Page, PageNumber } from '@/kit'
import type { LetterRecord, NewLetter } from '@/shared/letters'

/** Sends a letter. Logistics needs to know where its writer works. */
export function writeLetter(letter: NewLetter, { parkCode, parkName, factoryCode, factoryName, deptList: [department] }: SessionInfo) {
  const writer = { parkCode, parkName, factoryCode, factoryName, deptCode: department?.code, deptName: department?.name }
  return apiPost({
    url: 'hostel/hostelFeedbackApp',
    data: { ...letter, ...Object.fromEntries(Object.entries(writer).filter(([, value]) => value)) },
  })
}

export const findLetters = (page: PageNumber, { keyWord }: { keyWord?: string }) =>
  apiGet<Page<LetterRecord>>({ url: 'hostel/hostelFeedbackApp/my/page', params: { ...page, keyWord } })

export const getLetter = (id: string) => apiGet<LetterRecord | null>(path`hostel/hostelFeedbackApp/${id}`)

export async function findEqualLetters({ title, info, infoFiles = '' }: NewLetter) {
  const { records } = await findLetters({ current: 1, size: 20 }, {})
  return records
    .filter(letter => letter.title === title && letter.info === info && (letter.infoFiles ?? '') === infoFiles)
    .map(({ id }) => id)
}

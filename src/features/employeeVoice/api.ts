/*
 * Sends, lists and reads the user's letters through one feedback address. Replies pass through the
 * shared letter reader, and the search for equal letters builds on the list.
 */
import { apiGet, apiPost, pageOf, path, type SessionInfo } from '@/core'
import type { PageNumber } from '@/kit'
import { readLetter, type NewLetter } from '@/shared/letters'

/** Sends a letter to the logistics department, which needs to know where the writer works. */
export function writeLetter(letter: NewLetter, { parkCode, parkName, factoryCode, factoryName, deptList: [department] }: SessionInfo) {
  const writer = { parkCode, parkName, factoryCode, factoryName, deptCode: department?.code, deptName: department?.name }
  // Fields of the writer without a value are left out. The others come after the letter and would
  // replace fields of the same name.
  return apiPost({
    url: 'hostel/hostelFeedbackApp',
    data: { ...letter, ...Object.fromEntries(Object.entries(writer).filter(([, value]) => value)) },
  })
}

export const findLetters = (page: PageNumber, { keyWord }: { keyWord?: string }) =>
  apiGet({ url: 'hostel/hostelFeedbackApp/my/page', params: { ...page, keyWord } }, pageOf(readLetter))

export const getLetter = (id: string) => apiGet(path`hostel/hostelFeedbackApp/${id}`, readLetter)

/**
 * Looks only through the first page of 20 letters. Missing files count as equal to an empty
 * string.
 */
export async function findEqualLetters({ title, info, infoFiles = '' }: NewLetter) {
  const { records } = await findLetters({ current: 1, size: 20 }, {})
  return records
    .filter(letter => letter.title === title && letter.info === info && (letter.infoFiles ?? '') === infoFiles)
    .map(({ id }) => id)
}

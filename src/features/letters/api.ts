import { apiGet, apiPost, pageOf, type SessionInfo } from '@/core'
import { agreesWith, keysOf, type PageNumber } from '@/kit'
import { readLetter } from '@/shared/letters'
import type { Office } from './routes'

const urls = {
  logistics: { letter: 'hostel/hostelFeedbackApp', list: 'hostel/hostelFeedbackApp/my/page' },
  chairman: { letter: 'admin/chairmanMail', list: 'admin/chairmanMail/page' },
}

export interface NewLetter {
  title: string
  info: string
  infoFiles?: string
  /** 1 if everybody can read the letter, 0 if only its recipients can. */
  isPublic?: 0 | 1
}

/** Sends a letter. The logistics department needs to know where the writer works. */
export function sendLetter(to: Office, letter: NewLetter, { parkCode, parkName, factoryCode, factoryName, deptList }: SessionInfo) {
  const place = { parkCode, parkName, factoryCode, factoryName, deptCode: deptList[0]?.code, deptName: deptList[0]?.name }
  const known = Object.fromEntries(Object.entries(place).filter(([, value]) => value))
  return apiPost({ url: urls[to].letter, data: to === 'logistics' ? { ...letter, ...known } : letter })
}

/** Returns a page of letters: the user's own and, among those to the chairman, the public ones. */
export const findLetters = (page: PageNumber, { to, keyWord }: { to: Office, keyWord?: string }) =>
  apiGet({ url: urls[to].list, params: { ...page, keyWord } }, pageOf(readLetter))

export const getLetter = ({ to, id }: { to: Office, id: string }) =>
  apiGet(`${urls[to].letter}/${encodeURIComponent(id)}`, readLetter)

/** Returns the keys of the writer's letters that equal a new one. */
export async function findEqualLetters(to: Office, { title, info, infoFiles }: NewLetter, writer: string | undefined) {
  // The letters to the chairman are searched by title, since those of other writers could fill the first page.
  const { records } = await findLetters({ current: 1, size: 20 }, { to, keyWord: to === 'chairman' ? title : undefined })
  return keysOf(records.filter(agreesWith({ title, info, infoFiles, createByName: writer })))
}

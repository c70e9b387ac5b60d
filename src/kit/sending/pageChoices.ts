import type { OpenPage } from '@/core'
import type { Choice } from '../data'

/** The choices of each open page that decide which forms it can show, such as its day. */
const choicesByPage = new WeakMap<OpenPage, readonly Choice[]>()

export const setPageChoices = (page: OpenPage, choices: readonly Choice[]) => { choicesByPage.set(page, choices) }

/** Returns what is chosen on a page. */
export const readChosen = (page: OpenPage) => choicesByPage.get(page)?.map(({ selected }) => selected)

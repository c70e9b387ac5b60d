import { declareRest, useSystemStore } from '@/core'
import { useShiftStore } from '@/kit'
import { homeOf } from './homes'
import { sectionOf, type SectionCode } from './sections'
import type { SectionId } from './sections/ids'

/** Milliseconds for which the home waits for its first card. */
const longestWait = 100

/** The code of the first card, if it has loaded before the home was drawn. */
export let firstCard: { id: SectionId, code: SectionCode } | undefined

/**
 * Loads the code of the first card and the shifts, so that the card is drawn together with the home and requests its
 * figures at once.
 */
export async function loadFirstCard() {
  await declareRest()
  const system = useSystemStore()
  const id = homeOf(system.currentRole, system.isHQGLYRole)[0]!.section
  // After a failure the home loads the card again, and shows the error if that fails too.
  const code = sectionOf(id)?.load().then(code => { firstCard = { id, code } }, () => {})
  const shifts = useShiftStore().schedules.load()
  const patience = new Promise(resolve => setTimeout(resolve, longestWait))
  await Promise.race([Promise.all([code, shifts]), patience])
}

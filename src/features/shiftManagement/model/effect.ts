import { count, listText, t } from '@/texts'
import { stateOfShift, type AllocationRow } from './allocation'

/**
 * Returns a sentence that warns the leader before a change of a running or past shift. Empty for a coming shift. What
 * becomes of the hours already worked is up to the back end.
 */
export function effectOf(shift: Pick<AllocationRow, 'shiftStartTime' | 'shiftEndTime'>): string {
  const state = stateOfShift(shift)
  return state === 'ahead' ? '' : t(state === 'running' ? 'staffing.isRunning' : 'staffing.isOver')
}

export const withEffect = (question: string, shift: Parameters<typeof effectOf>[0]) => [question, effectOf(shift)].filter(Boolean).join('\n')

const mostNames = 12

/** Joins the names of machines: "1、2、3". A long list shows only the first names and the total. */
export const namesOf = (names: readonly string[]) => names.length <= mostNames ? listText(names)
  : `${listText(names.slice(0, mostNames))}… (${count(names.length, t('unit_platform'))})`

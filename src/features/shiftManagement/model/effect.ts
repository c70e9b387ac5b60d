import { count, listText, t } from '@/texts'
import { stateOfShift, type AllocationRow } from './allocation'

/** The sentences that tell what people lose if a leader takes their shift or their machines away after the shift. */
const losses = { shift: 'staffing.losesShift', machines: 'staffing.losesMachines' } as const

/**
 * Returns a sentence that warns the leader before taking away a running or past shift, or machines in it. Empty for a
 * coming shift.
 */
export function effectOf(shift: Pick<AllocationRow, 'shiftStartTime' | 'shiftEndTime'>, taken: keyof typeof losses): string {
  const state = stateOfShift(shift)
  return state === 'ahead' ? '' : t(state === 'running' ? 'staffing.isRunning' : losses[taken])
}

const mostNames = 12

/** Joins the names of machines: "1、2、3". A long list shows only the first names and the total. */
export const namesOf = (names: readonly string[]) => names.length <= mostNames ? listText(names)
  : `${listText(names.slice(0, mostNames))}… (${count(names.length, t('unit_platform'))})`

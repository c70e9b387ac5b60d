import { formatDateTime } from '@/core'
import { askUser } from '@/platform'
import { field, t } from '@/texts'
import { copyLastShift, getAllocation, getOfferedShifts, type AllocationContext } from '../api'
import { differingMachines } from '../model/allocation'
import { timesOfOffered } from '../model/days'
import type { Allocation } from './useAllocation'
import { useShiftAction } from './useShiftAction'
import { numbersOf } from './useStaffing'

/**
 * Returns the previous shift of the same group, with the same process and job. Undefined if the group didn't work on
 * the two days before.
 */
async function findLast(shift: AllocationContext, { shiftsAsked }: Allocation): Promise<AllocationContext | undefined> {
  for (const back of [1, 2]) {
    const date = new Date(`${shift.planTime}T12:00`)
    date.setDate(date.getDate() - back)
    const planTime = formatDateTime(date, 'yyyy-MM-dd')
    const earlier = await getOfferedShifts(shiftsAsked(planTime))
    const last = earlier.find(({ shiftGroupsName = '' }) => shiftGroupsName === shift.shiftGroupName)
    if (last) return { ...shift, planTime, times: timesOfOffered(last) }
  }
  return undefined
}

/** Returns the numbers of the machines that have other people than in the last shift. Empty if they can't be loaded. */
async function findDiffering(shift: AllocationContext, scope: Allocation) {
  try {
    const last = await findLast(shift, scope)
    return last ? numbersOf(differingMachines(await getAllocation(shift), await getAllocation(last))) : ''
  } catch {
    return ''
  }
}

/** Copies the people of the last shift to the machines of the chosen one. */
export function useCopying(scope: Allocation, reload: () => Promise<unknown>) {
  return useShiftAction(copyLastShift, {
    changed: 'people',
    shiftOf: shift => shift.times,
    async question(effect, shift) {
      const differing = await findDiffering(shift, scope)
      return [
        t('staffing.copyQuestion'),
        effect,
        differing && field(t('staffing.differing'), differing),
      ].filter(Boolean).join('\n')
    },
    isRepeatable: true,
    success: t('staffing.copied'),
    async after(shift) {
      await reload()
      // The back end leaves out people who don't work today, and machines that already had others.
      const differing = await findDiffering(shift, scope)
      if (differing) await askUser({ text: field(t('staffing.notCopied'), differing), yes: t('dialog.confirm') })
    },
  })
}

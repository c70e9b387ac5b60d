import { formatShiftLabel } from '@/core/formats'
import { now } from '@/platform'
import { getShiftsBefore } from './calendar'
import type { ShiftParams } from './useShifts'

/** A row of an earlier shift, with the name of that shift: "06-18 早". */
export interface OfEarlierShift { earlierShift?: string }

/**
 * Returns the rows of the shifts before the running one that are still open, so that they stay visible when the shift
 * changes.
 * For past shifts the result is empty.
 *
 *     const [own, earlier] = await Promise.all([load(shift), openFromEarlier(shift, load, isOpen)])
 *
 * @param shifts How many shifts to look back, at most 4.
 */
export async function openFromEarlier<Params extends ShiftParams, Row extends object>(
  params: Params,
  load: (params: Params) => Promise<readonly Row[]>,
  isOpen: (row: Row) => boolean,
  shifts = 1,
): Promise<(Row & OfEarlierShift)[]> {
  const earlier = getShiftsBefore(params, now()).slice(0, shifts)
  const lists = await Promise.all(earlier.map(async ({ planStartTime, planStartTimeX, planEndTimeX, shiftCodeName }) => {
    const rows = await load({ ...params, planStartTime, planStartTimeX, planEndTimeX })
    return rows.filter(isOpen).map(row => ({ ...row, earlierShift: formatShiftLabel(planStartTime, shiftCodeName) }))
  }))
  return lists.flat()
}

/** The number of rows without those of earlier shifts. */
export const countOfShift = (rows: readonly OfEarlierShift[]) => rows.filter(({ earlierShift }) => !earlierShift).length

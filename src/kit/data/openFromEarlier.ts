import { formatShiftLabel } from '@/core/formats'
import { now } from '@/platform'
import { shiftsBefore } from './calendar'
import type { ShiftParams } from './useShifts'

/** Rows of an earlier shift name it: "06-18 早". */
export interface OfEarlierShift { earlierShift?: string }

/**
 * Returns what is still open from the shifts before the running one, so that it stays in view when the shift changes.
 * Lists of past shifts get nothing.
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
  const earlier = shiftsBefore(params, now()).slice(0, shifts)
  const lists = await Promise.all(earlier.map(async ({ planStartTime, planStartTimeX, planEndTimeX, shiftCodeName }) => {
    const rows = await load({ ...params, planStartTime, planStartTimeX, planEndTimeX })
    return rows.filter(isOpen).map(row => ({ ...row, earlierShift: formatShiftLabel(planStartTime, shiftCodeName) }))
  }))
  return lists.flat()
}

/** The number of rows that a shift has brought, without those of earlier ones. */
export const countOfShift = (rows: readonly OfEarlierShift[]) => rows.filter(({ earlierShift }) => !earlierShift).length

import { formatShiftLabel } from '@/core'
import { extend, usePeriod, type ShiftPeriod } from '@/kit'

/** The user's current shift, or the last one, by its day. */
export function useNewestShift(): ShiftPeriod {
  const shift = usePeriod('ownShift', { fixed: true })
  return extend(shift, { get label() { return shift.entry ? formatShiftLabel(shift.entry.planStartTime) : shift.label } })
}

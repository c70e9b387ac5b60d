import { formatShiftLabel } from '@/core'
import { extend, usePeriod, type ShiftPeriod } from '@/kit'

/** The user's current shift or, between two shifts, the last one. Its label is the date alone. */
export function useNewestShift(): ShiftPeriod {
  const shift = usePeriod('ownShift', { fixed: true })
  return extend(shift, { get label() { return shift.entry ? formatShiftLabel(shift.entry.planStartTime) : shift.label } })
}

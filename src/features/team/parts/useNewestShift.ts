import { formatShiftLabel } from '@/core'
import { extend, usePeriod, type ShiftPeriod } from '@/kit'

/** The shift that the user works, or the last one that he has worked, known by its day. */
export function useNewestShift(): ShiftPeriod {
  const shift = usePeriod('ownShift', { fixed: true })
  return extend(shift, { get label() { return shift.entry ? formatShiftLabel(shift.entry.planStartTime) : shift.label } })
}

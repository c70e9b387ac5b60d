import { useSystemStore } from '@/core'
import type { ShiftPeriod } from '@/kit'

/** Returns the request parameters for a shift in the user's own mill. */
export function useOfShift(shift: ShiftPeriod) {
  const { sessionInfo } = useSystemStore()
  return () => shift.params && {
    shiftStartTime: shift.params.planStartTimeX,
    shiftEndTime: shift.params.planEndTimeX,
    factoryCode: sessionInfo?.factoryCode,
  }
}

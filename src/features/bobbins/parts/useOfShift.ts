import { useSystemStore } from '@/core'
import type { ShiftPeriod } from '@/kit'

/** The parameters of a shift for requests on bobbins of the user's mill. */
export function useOfShift(shift: ShiftPeriod) {
  const { sessionInfo } = useSystemStore()
  return () => shift.params && {
    shiftStartTime: shift.params.planStartTimeX,
    shiftEndTime: shift.params.planEndTimeX,
    factoryCode: sessionInfo?.factoryCode,
  }
}

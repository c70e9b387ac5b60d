import { useSystemStore } from '@/core'
import type { ShiftPeriod } from '@/kit'

/** A shift of the user's mill, as requests on bobbins take it. */
export function useOfShift(shift: ShiftPeriod) {
  const { sessionInfo } = useSystemStore()
  return () => shift.params && {
    shiftStartTime: shift.params.planStartTimeX,
    shiftEndTime: shift.params.planEndTimeX,
    factoryCode: sessionInfo?.factoryCode,
  }
}

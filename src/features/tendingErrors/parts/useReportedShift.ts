import type { Ref } from 'vue'
import { createPeriod, useChoice, usePeriod, useShiftStore } from '@/kit'
import { shiftTitle, type ReportedShift } from '../model'

/** The choice of the shift that a report is about. The shift of an earlier report is offered even if it lies too far back. */
export function useReportedShift(picked: Ref<string | null>, asked?: string, earlier?: ReportedShift) {
  const store = useShiftStore()
  const newest = usePeriod('ownShift')

  function shifts(): ReportedShift[] {
    // The shift of day workers can follow another one with the same start.
    const known = store.shiftScheduleList.filter((shift, place, all) => shift.planStartTimeX !== all[place - 1]?.planStartTimeX)
      .map(({ planStartTimeX, planStartTime, shiftCodeName }) =>
        ({ shiftStartTime: planStartTimeX, shiftDate: planStartTime, shiftName: shiftCodeName }))
    const isGone = earlier?.shiftStartTime && !known.some(shift => shift.shiftStartTime === earlier.shiftStartTime)
    return isGone ? [earlier, ...known] : known
  }
  const choice = useChoice(() => shifts().map(shift => ({ value: shift.shiftStartTime, label: shiftTitle(shift) })), {
    asked: earlier?.shiftStartTime,
    // Reports aren't possible for the shifts ahead, although the home card from which the form opens shows them.
    initial: () => shifts().some(shift => shift.shiftStartTime === asked) ? asked : newest.selected,
    source: store.schedules,
    picked,
    stays: true,
  })

  return createPeriod(choice, selected => shifts().find(shift => shift.shiftStartTime === selected)!)
}

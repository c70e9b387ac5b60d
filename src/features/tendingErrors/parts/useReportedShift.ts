import type { Ref } from 'vue'
import { onPageShow } from '@/core'
import { asPeriod, useChoice, useShiftStore, useSteady } from '@/kit'
import { shiftTitle, type ReportedShift } from '../model'

/** The shift that a report is about: one of the user's own, or that of an earlier report. */
export function useReportedShift(picked: Ref<string | null>, asked?: string, earlier?: ReportedShift) {
  const store = useShiftStore()
  onPageShow(() => store.loadShiftSchedule())

  function shifts(): ReportedShift[] {
    const own = store.shiftScheduleList.map(({ planStartTimeX, planStartTime, shiftCodeName }) =>
      ({ shiftStartTime: planStartTimeX, shiftDate: planStartTime, shiftName: shiftCodeName }))
    const isGone = earlier?.shiftStartTime && !own.some(shift => shift.shiftStartTime === earlier.shiftStartTime)
    return isGone ? [earlier, ...own] : own
  }
  const choice = useChoice(() => shifts().map(shift => ({ value: shift.shiftStartTime, label: shiftTitle(shift) })), {
    asked: earlier?.shiftStartTime || asked,
    source: store.schedules,
    picked,
  })
  useSteady(choice)

  return asPeriod(choice, selected => shifts().find(shift => shift.shiftStartTime === selected)!)
}

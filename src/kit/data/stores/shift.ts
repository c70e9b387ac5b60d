import { defineStore } from 'pinia'
import { computed, watch } from 'vue'
import { apiGet, listOf, useSystemStore } from '@/core'
import { currentTime, inFront } from '@/platform'
import { earlyRequests } from '@/platform/earlyStart'
import { calendar, isNewShiftDue, newestFirst, readShift, rhythms, type Rhythm, type ShiftScheduleEntry } from '../calendar'
import type { Show } from '../loader'
import { renewIfOutdated } from '../renewal'
import { createResource } from '../resource'
import { useToday } from '../useToday'

/** The shifts and days that pages offer, newest first. They go on with the time. */
export const useShiftStore = defineStore('shift', () => {
  const system = useSystemStore()

  /** Whether the user is a park manager, who works no shifts. Pages then offer the usual shifts of the mills. */
  const isManagerRole = computed(() => system.currentRole === 'YQZ_USER')
  const schedules = createResource({
    key: () => !isManagerRole.value && system.sessionInfo?.userId,
    load: getSchedules,
    empty: { own: [], planned: [] },
  })
  watch(() => currentTime(), time => {
    if (isNewShiftDue(schedules.data.own, time, schedules.asked?.at)) void schedules.reload()
  })
  // The user may have been called in for a shift meanwhile.
  watch(inFront, hasReturned => { if (hasReturned) renewIfOutdated(schedules, true) })

  const today = useToday()
  const last30Days = (rhythm: Omit<Rhythm, 'days'>) => computed(() => calendar(today.value, { ...rhythm, days: 30 }))

  const monthlyShiftSchedule = last30Days(rhythms.halfDay)
  const dailyShiftSchedule = last30Days(rhythms.productionDay)
  const monthlyScheduleWithoutShift = last30Days(rhythms.day)
  const shiftScheduleList = computed(() => isManagerRole.value ? monthlyShiftSchedule.value : schedules.data.own)
  const futureShiftScheduleList = computed(() => isManagerRole.value ? monthlyShiftSchedule.value : schedules.data.planned)

  return {
    isManagerRole,
    schedules,
    shiftScheduleList,
    futureShiftScheduleList,
    monthlyShiftSchedule,
    dailyShiftSchedule,
    monthlyScheduleWithoutShift,
  }
})

interface Schedules { own: ShiftScheduleEntry[], planned: ShiftScheduleEntry[] }

async function getSchedules(_: unknown, show: Show<Schedules>): Promise<Schedules> {
  const ownShifts = apiGet(earlyRequests.ownShifts, listOf(readShift)).then(shiftsIn)
  // Few pages need the coming shifts, so the others neither wait for them nor fail with them.
  ownShifts.then(own => show({ own, planned: [] }), () => {})
  const plannedShifts = apiGet(earlyRequests.plannedShifts, listOf(readShift)).then(shiftsIn, () => [])
  const [own, planned] = await Promise.all([ownShifts, plannedShifts])
  return { own, planned }
}

/** Sorts the shifts, since back ends differ in their order. Leaves out those without times, since requests need them. */
const shiftsIn = (shifts: readonly ShiftScheduleEntry[] = []) =>
  newestFirst(shifts.filter(({ planStartTime, planStartTimeX, planEndTimeX }) => planStartTime && planStartTimeX && planEndTimeX))

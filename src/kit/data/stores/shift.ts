import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { apiGet, listOf, useSystemStore } from '@/core'
import { now } from '@/platform'
import { calendar, readShift, rhythms, timeText, type Rhythm, type ShiftScheduleEntry } from '../calendar'
import { createResource } from '../resource'

/**
 * The time in milliseconds after the end of a shift during which the shifts are requested again. The back end may
 * report the new shift a few minutes late.
 */
const clockTolerance = 5 * 60_000

/** The shifts and days that pages offer, newest first. */
export const useShiftStore = defineStore('shift', () => {
  const system = useSystemStore()

  /** Whether the user is a park manager, who works no shifts. Pages then offer the usual shifts of the mills. */
  const isManagerRole = computed(() => system.currentRole === 'YQZ_USER')
  const schedules = createResource({
    key: () => !isManagerRole.value && system.sessionInfo?.userId,
    load: getSchedules,
    empty: { own: [], planned: [] },
  })

  const rebuilds = ref(0)
  /** The time at which the lists were built. They are built again when a response corrects the clock. */
  const builtAt = computed(() => {
    void rebuilds.value
    return now()
  })
  const last30Days = (rhythm: Omit<Rhythm, 'days'>) => computed(() => calendar(builtAt.value, { ...rhythm, days: 30 }))

  const monthlyShiftSchedule = last30Days(rhythms.halfDay)
  const dailyShiftSchedule = last30Days(rhythms.productionDay)
  const monthlyScheduleWithoutShift = last30Days(rhythms.day)
  const shiftScheduleList = computed(() => isManagerRole.value ? monthlyShiftSchedule.value : schedules.data.own)
  const futureShiftScheduleList = computed(() => isManagerRole.value ? monthlyShiftSchedule.value : schedules.data.planned)

  /** Updates all lists after an error, after the end of a shift or day, or if `force` is set. */
  async function loadShiftSchedule(force = false) {
    const lists = [shiftScheduleList, monthlyShiftSchedule, dailyShiftSchedule, monthlyScheduleWithoutShift]
    const [then, time] = [timeText(new Date(builtAt.value.getTime() - clockTolerance)), timeText(now())]
    const hasPeriodEnded = lists.some(({ value: [newest] }) => newest && then < newest.planEndTimeX && newest.planEndTimeX <= time)
    if (!force && !hasPeriodEnded && !schedules.error) return schedules.load()
    rebuilds.value++
    return schedules.reload()
  }

  return {
    isManagerRole,
    schedules,
    shiftScheduleList,
    futureShiftScheduleList,
    monthlyShiftSchedule,
    dailyShiftSchedule,
    monthlyScheduleWithoutShift,
    loadShiftSchedule,
  }
})

async function getSchedules() {
  const [own, planned] = await Promise.all([
    apiGet('mesmultidata/ZelShiftSchedule/hisToTodaylist', listOf(readShift)),
    apiGet('mesmultidata/ZelShiftSchedule/currentMonthPastList', listOf(readShift)),
  ])
  return { own: shiftsIn(own), planned: shiftsIn(planned) }
}

/** Leaves out shifts without times, since requests need them. */
const shiftsIn = (shifts: readonly ShiftScheduleEntry[] = []) =>
  shifts.filter(({ planStartTime, planStartTimeX, planEndTimeX }) => planStartTime && planStartTimeX && planEndTimeX)

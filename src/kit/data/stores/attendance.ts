/*
 * Holds one day's attendance counts in three shared resources and merges them into a single object
 * for the pages. The head count depends on the job type, while the other two resources use the day
 * set by `refreshAttendanceStats` as their key. Each loader fills fields of its own, so no
 * response overwrites the counts of another.
 */
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { apiGet, listOf, number, orElse, record, textOrEmpty, useSystemStore } from '@/core'
import { createResource } from '../resource'

/**
 * The number of people under a leader, and of those who were late, left early and so on, on one day. Unknown counts
 * are undefined.
 */
export interface AttendanceStats {
  subordinateCount?: number
  subordinateFactories?: { factoryCode: string, subCount: number }[]
  late?: number
  early?: number
  leave?: number
  missingCard?: number
  unclockedIn?: number
}

export const useAttendanceStore = defineStore('attendance', () => {
  const system = useSystemStore()
  const day = ref('')
  // The key of both day resources, which their loaders receive as `planTime`. Without a session it
  // is falsy, and a falsy key starts no request.
  const signedInOn = () => system.sessionInfo && day.value

  const people = createResource({ key: () => system.sessionInfo?.jobType, load: getPeople, empty: {} })
  const attendance = createResource({ key: signedInOn, load: getAttendance, empty: {} })
  const rollCall = createResource({ key: signedInOn, load: getRollCall, empty: {} })

  return {
    people,
    attendance,
    rollCall,
    /** All counts that are known so far. */
    attendanceStats: computed((): AttendanceStats => ({ ...people.data, ...attendance.data, ...rollCall.data })),

    /** `planTime` is the day, "YYYY-MM-DD". */
    async refreshAttendanceStats(planTime: string) {
      // Must come before the reloads. A new day changes the key, and the synchronous watch in
      // `createResource` sends both day requests at once; the `reload` calls below then wait for
      // these instead of sending them twice. For an unchanged day they send new requests.
      day.value = planTime
      await Promise.all([people, attendance, rollCall].map(counts => counts.reload()))
    },
  }
})

async function getPeople(): Promise<AttendanceStats> {
  const readMill = record({ factoryCode: textOrEmpty, subCount: orElse(number, 0) })
  const reply = await apiGet(
    'mesmultidata/organization/{jobType}/subordinate/count',
    record({ subCount: number, subList: listOf(readMill) }),
  )
  // Once the request has succeeded, a missing count is 0 and no longer undefined.
  return { subordinateCount: reply?.subCount ?? 0, subordinateFactories: reply?.subList ?? [] }
}

const ofDay = (planTime: string) => ({ planTime, excludeStatus: false, sortFields: 'time' })

async function getAttendance(planTime: string): Promise<AttendanceStats> {
  const reply = await apiGet(
    { url: 'mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceCount', params: ofDay(planTime) },
    record({ lateCount: number, earlyLeaveCount: number, personLeaveCount: number, absentCount: number }),
  )
  // The names differ from the response: `absentCount` becomes `missingCard`.
  return {
    late: reply?.lateCount ?? 0,
    early: reply?.earlyLeaveCount ?? 0,
    leave: reply?.personLeaveCount ?? 0,
    missingCard: reply?.absentCount ?? 0,
  }
}

async function getRollCall(planTime: string): Promise<AttendanceStats> {
  const reply = await apiGet(
    { url: 'mesmultidata/shiftgroupbyuserdateT8/getCallAttendanceCount', params: ofDay(planTime) },
    record({ count: number }),
  )
  return { unclockedIn: reply?.count ?? 0 }
}

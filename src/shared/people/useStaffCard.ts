import { useLayer } from '@/core'
import { onDemand } from '@/kit'
import type { StaffCardInfo } from './staffInfo'

const JQStaffInfo = onDemand(() => import('./JQStaffInfo.vue'))

interface Options {
  /** Also shows the clock-in times of this day: "2025-06-18". */
  attendanceOn?: string
  /** Adds a button to change the employee's shifts, for users who can do that. */
  allowShiftChange?: boolean
}

/**
 * Returns a function that opens the card of one or several employees over the page. Data that the page passes shows
 * at once.
 *
 *     const openStaffCard = useStaffCard()      @click="openStaffCard({ workCode, name, avatarUrl: avatar })"
 */
export function useStaffCard() {
  const open = useLayer(JQStaffInfo)
  return (who: StaffCardInfo | readonly StaffCardInfo[], options: Options = {}) => {
    const people = [who].flat().filter(({ workCode, name }: StaffCardInfo) => workCode || name)
    if (people.length) open({ people, ...options })
  }
}

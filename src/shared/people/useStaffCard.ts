import { useLayer } from '@/core'
import { onDemand } from '@/kit/onDemand'
import type { StaffCardInfo } from './staffInfo'

const JQStaffInfo = onDemand(() => import('./JQStaffInfo.vue'))

interface Options {
  /** Shows the clockings of a day as well: "2025-06-18". */
  attendanceOn?: string
  /** Offers to change his shifts, to those who may. */
  allowShiftChange?: boolean
}

/**
 * Opens the card of an employee over the page, or of several to step through. What the page knows of them shows at once.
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

import { useAppFacade } from '@/core'
import { personDetail } from '../routes'

/** The data with which the page about a person opens. */
export interface PersonDetail {
  workCode?: string | null
  name?: string | null
  avatar?: string | null
  processName?: string | null
  jobTypeName?: string | null
  /** The numbers of the person's machines. If missing, the page loads them. */
  machines?: string
  /** The day of the attendance, such as "2025-06-18". */
  planTime?: string | null
  /**
   * Whether the page shows the punches of the day in `planTime`. With `canQuickTransfer` it also has a button to
   * change the person's shifts.
   */
  showClockInfo?: boolean
  canQuickTransfer?: boolean
}

/** Returns a function that opens the page about a person. Only clerks have this page: for other roles the result is undefined. */
export function useClerksDetail(shows: Pick<PersonDetail, 'showClockInfo' | 'canQuickTransfer'> = {}) {
  const { currentRole, invokeTo } = useAppFacade()
  if (currentRole.value !== 'TJWY_USER') return undefined
  return (person: PersonDetail) => {
    const detail: PersonDetail = { ...person, planTime: person.planTime?.split(' ')[0], ...shows }
    void invokeTo(personDetail, {}, detail).catch(() => {}) // The promise rejects when the page closes, since the page returns no result.
  }
}

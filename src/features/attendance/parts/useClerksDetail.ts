import { useAppFacade } from '@/core'
import { personDetail } from '../routes'

/** Init data of the page about a person. */
export interface PersonDetail {
  workCode?: string | null
  name?: string | null
  avatar?: string | null
  processName?: string | null
  jobTypeName?: string | null
  /** Machine numbers. Loaded if missing. */
  machines?: string
  /** The day: "2025-06-18". */
  planTime?: string | null
  /**
   * Shows the punches of the day in `planTime`. With `canQuickTransfer` the page also has a button to change the
   * person's shifts.
   */
  showClockInfo?: boolean
  canQuickTransfer?: boolean
}

/** Opens the page about a person for clerks. Undefined for other roles, who only get the card. */
export function useClerksDetail(shows: Pick<PersonDetail, 'showClockInfo' | 'canQuickTransfer'> = {}) {
  const { currentRole, invokeTo } = useAppFacade()
  if (currentRole.value !== 'TJWY_USER') return undefined
  return ({ workCode, name, avatar, processName, jobTypeName, machines, planTime }: PersonDetail) => {
    const detail: PersonDetail = { workCode, name, avatar, processName, jobTypeName, machines, planTime: planTime?.split(' ')[0], ...shows }
    void invokeTo(personDetail, {}, detail).catch(() => {}) // The page returns no result.
  }
}

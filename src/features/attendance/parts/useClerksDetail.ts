import { useAppFacade } from '@/core'
import { personDetail } from '../routes'

/** What the page about somebody is told of him. */
export interface PersonDetail {
  workCode?: string | null
  name?: string | null
  avatar?: string | null
  processName?: string | null
  jobTypeName?: string | null
  /** Those that he tends, "1、2"; else they are asked for. */
  machines?: string
  /** The day: "2025-06-18". */
  planTime?: string | null
  /** Shows how he came and went on that day, and then maybe offers to change his shifts. */
  showClockInfo?: boolean
  canQuickTransfer?: boolean
}

/** The clerks of the mills read about people on a page of their own. For all others there is nothing to open but the card. */
export function useClerksDetail(shows: Pick<PersonDetail, 'showClockInfo' | 'canQuickTransfer'> = {}) {
  const { currentRole, invokeTo } = useAppFacade()
  if (currentRole.value !== 'TJWY_USER') return undefined
  return ({ workCode, name, avatar, processName, jobTypeName, machines, planTime }: PersonDetail) => {
    const detail: PersonDetail = { workCode, name, avatar, processName, jobTypeName, machines, planTime: planTime?.split(' ')[0], ...shows }
    void invokeTo(personDetail, {}, detail).catch(() => {}) // it has no answer
  }
}

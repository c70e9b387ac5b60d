import type { Participant } from '@/shared/orders'

/** The care for one part of a machine: planned for some days, done by whoever joins. */
export interface CareOrder {
  taskId: string
  machineNo?: string
  machineName?: string
  workProcedureId?: string
  workProcedureName?: string
  /** 1 parts, 2 replacement, 3 lubrication */
  itemType?: number
  itemTypeName?: string
  itemName?: string
  /** As the viewer sees it: 1 he hasn't joined, 2 under way, 3 done. */
  displayStatus?: number
  /** 1 done */
  status?: number
  joinCount?: number
  /** It can be joined: the machine stands, or needn't. */
  started?: boolean
  overdue?: boolean
  imminentOverdue?: boolean
  wipingStartTime?: string | null
  planStartDate?: string
  planEndDate?: string
  joinDate?: string
  actualMaintainDate?: string
  maintainUserCount?: number
}

export interface CareRecord extends CareOrder {
  isWiping?: boolean
  leaderStartTime?: string | null
  leaderEndTime?: string | null
  systemStartTime?: string | null
  systemEndTime?: string | null
  wipingDuration?: string | null
  maintainItemDisplay?: string
  lastDate?: string | null
  actualStartTime?: string | null
  actualCompleteTime?: string | null
  maintainDuration?: string | null
  joinList?: Participant[] | null
}

export type CareState = 'waiting' | 'open' | 'running' | 'done'

/** How far an order is. Who takes part can join whatever others are at, as long as it isn't done. */
export function careState({ displayStatus, started, joinCount }: CareOrder, takesPart = false): CareState {
  if (displayStatus === 3) return 'done'
  if (displayStatus === 1 && takesPart && started) return 'open'
  return displayStatus === 2 || joinCount ? 'running' : 'waiting'
}

export const isIn = ({ joinList }: CareRecord, jobNumber: string | undefined) =>
  !!jobNumber && !!joinList?.some(member => member.jobNumber === jobNumber)

/** "06-18–20": they are few days, whose year goes without saying. */
export function planned({ planStartDate: from, planEndDate: to }: Pick<CareOrder, 'planStartDate' | 'planEndDate'>): string {
  if (!from || !to) return from || to || ''
  if (from === to) return from.slice(5)
  return `${from.slice(5)}–${from.slice(5, 7) === to.slice(5, 7) ? to.slice(8) : to.slice(5)}`
}

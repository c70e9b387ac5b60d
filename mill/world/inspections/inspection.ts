import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/**
 * A check point of a machine inspection. Its result is 1 for normal and 0 for abnormal. It is null until the point is
 * checked.
 */
export interface Item {
  itemCode: string
  itemName: string
  checkResult: 0 | 1 | null
  /** Id of the repair task that a worker created for this check point. The point then stays abnormal. */
  repairReportId?: string
}

/** The inspection of one machine on one day. */
export interface Inspection {
  id: string
  machine: Machine
  /** The day of work on which the inspection is listed. */
  day: string
  worker?: Person
  started?: Date
  ended?: Date
  items: Item[]
}

/** Status of a machine inspection: 0 not started, 1 under way, 2 done. */
export const statusOf = ({ started, ended }: Inspection) => ended ? '2' : started ? '1' : '0'
export const isAbnormal = ({ items }: Inspection) => items.some(({ checkResult }) => checkResult === 0)

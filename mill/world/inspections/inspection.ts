import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A check point of an inspection: 1 normal, 0 abnormal, no result until it was checked. */
export interface Item {
  itemCode: string
  itemName: string
  checkResult: 0 | 1 | null
  /** Id of the repair report. A reported item stays abnormal. */
  repairReportId?: string
}

/** The daily inspection of one machine. */
export interface Inspection {
  id: string
  machine: Machine
  /** The day of work that lists the inspection. */
  day: string
  worker?: Person
  started?: Date
  ended?: Date
  items: Item[]
}

/** 0 not started, 1 under way, 2 done. */
export const statusOf = ({ started, ended }: Inspection) => ended ? '2' : started ? '1' : '0'
export const isAbnormal = ({ items }: Inspection) => items.some(({ checkResult }) => checkResult === 0)

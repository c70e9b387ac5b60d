import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** What was looked at: 1 normal, 0 abnormal; nothing yet without a result. */
export interface Item {
  itemCode: string
  itemName: string
  checkResult: 0 | 1 | null
  /** The repair that was called for: what was reported stays abnormal. */
  repairReportId?: string
}

/** The daily look at one machine. */
export interface Inspection {
  id: string
  machine: Machine
  /** The day on whose round it stands. */
  day: string
  worker?: Person
  started?: Date
  ended?: Date
  items: Item[]
}

/** 0 not started, 1 under way, 2 done */
export const statusOf = ({ started, ended }: Inspection) => ended ? '2' : started ? '1' : '0'
export const isAbnormal = ({ items }: Inspection) => items.some(({ checkResult }) => checkResult === 0)

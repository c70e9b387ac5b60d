import { defineEntity } from '../../world'
import type { Process } from '../machines/processes'
import type { Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

/** An all-round worker's record of a half day. */
export interface WorkRecord {
  recorder: Person
  shift: Shift
  process: Process
  /** Numbers written on the machines. */
  machines: string[]
  description: string
  written: Date
}

export const records = defineEntity('work records', (): WorkRecord[] => [])

import { defineEntity } from '../../world'
import type { Process } from '../machines/processes'
import type { Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

/** A record of what an all-round worker did in a shift. */
export interface WorkRecord {
  recorder: Person
  shift: Shift
  process: Process
  /** The numbers written on the machines at which the worker helped. */
  machines: string[]
  description: string
  written: Date
}

export const records = defineEntity((): WorkRecord[] => [])

import { defineEntity } from '../../world'
import type { Process } from '../machines/processes'
import type { Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

/** What an all-rounder has done on a half day, as he wrote it down himself. */
export interface WorkRecord {
  id: string
  recorder: Person
  shift: Shift
  process: Process
  /** The numbers that stand on the machines. */
  machines: string[]
  description: string
  written: Date
}

export const records = defineEntity('work records', (): WorkRecord[] => [])

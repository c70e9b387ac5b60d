import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A regrind: rollers of a spinning frame were taken off, ground and put back. */
export interface Regrind {
  id: string
  machine: Machine
  type: string
  /** Diameter of the rollers after the regrind, in millimetres. */
  diameter: number
  day: string
  count: number
  written: Date
  recorder?: Person
}

export const recordedRegrinds = defineEntity((): Regrind[] => [])

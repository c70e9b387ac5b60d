import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A regrind: rollers of a frame that were ground and put back. */
export interface Regrind {
  id: string
  machine: Machine
  type: string
  /** Millimetres. Each regrind makes the rollers thinner. */
  diameter: number
  day: string
  count: number
  written: Date
  recorder?: Person
}

export const recordedRegrinds = defineEntity('roller regrinds', (): Regrind[] => [])

/** Regrinds from before the start of the simulation: two or three a year for each frame since its rollers were new. */
export const generatedRegrinds = defineEntity('past roller regrinds', () => new Map<string, Regrind[]>())

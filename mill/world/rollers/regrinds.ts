import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** Rollers of a frame that were ground and are back on it. */
export interface Regrind {
  id: string
  machine: Machine
  type: string
  /** In millimetres; each time they get thinner. */
  diameter: number
  day: string
  count: number
  written: Date
  recorder?: Person
}

export const recordedRegrinds = defineEntity('roller regrinds', (): Regrind[] => [])

/** What was ground before the world began: each frame two or three times a year, since its rollers were new. */
export const madeUpRegrinds = defineEntity('past roller regrinds', () => new Map<string, Regrind[]>())

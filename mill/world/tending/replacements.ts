import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

/** A person who left in the middle of a shift, and the colleague who took over. */
interface Replacement {
  id: string
  recorded: Date
  leaver: Person
  successor: Person
  shift: Shift
  from: Date
  moment: Date
  /** The time at which the successor leaves: the end of the shift, or a replacement that was planned before. */
  until: Date
  /** The part of the shift's work that is credited to the person who left. The leader sets it. */
  coefficient: number
  machines: Machine[]
}

export const replacements = defineEntity((): Replacement[] => [])

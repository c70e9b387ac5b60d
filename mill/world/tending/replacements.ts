import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

/** Somebody who left his machines in the middle of a shift, and who took them over. */
interface Replacement {
  id: string
  recorded: Date
  leaver: Person
  successor: Person
  shift: Shift
  from: Date
  moment: Date
  /** How much of his work the leaver has done, as his leader sees it. */
  coefficient: number
  machines: Machine[]
}

export const replacements = defineEntity('replacements', (): Replacement[] => [])

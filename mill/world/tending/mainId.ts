import { keyOf } from '../shifts/shifts'
import type { Binding } from './bindings'

/** Identifies one person in one shift. */
export const mainId = ({ person, shift }: Binding) => `${person.workCode}.${keyOf(shift)}`

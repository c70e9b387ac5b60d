import { keyOf } from '../shifts/shifts'
import type { Binding } from './bindings'

/** The id of a row that shows all machines of one person in one shift. */
export const mainId = ({ person, shift }: Binding) => `${person.workCode}.${keyOf(shift)}`

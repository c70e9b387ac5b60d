import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A fault that the roller shop found at the rollers of a machine. */
export interface Anomaly { id: string, machine: Machine, text: string, recorder: Person, found: Date }

export const recordedAnomalies = defineEntity((): Anomaly[] => [])

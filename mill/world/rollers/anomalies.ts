import { defineEntity } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** What somebody of the roller shop has found at the rollers of a machine. */
export interface Anomaly { id: string, machine: Machine, text: string, recorder: Person, found: Date }

export const recordedAnomalies = defineEntity('roller anomalies', (): Anomaly[] => [])

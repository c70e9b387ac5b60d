import { defineEntity } from '../../world'
import type { Person } from '../people/people'

/** Dust was cleared out of the machines, as photos and films show. */
export interface DustCleaning { id: string, day: string, recorder: Person, files: string, written: Date }

export const recordedCleanings = defineEntity('dust cleanings', (): DustCleaning[] => [])

import { defineEntity } from '../../world'
import type { Person } from '../people/people'

/** A record of dust that was removed from machines, with photos and films. */
export interface DustCleaning { id: string, day: string, recorder: Person, files: string, written: Date }

export const recordedCleanings = defineEntity((): DustCleaning[] => [])

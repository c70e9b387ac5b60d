import { defineEntity } from '../../world'
import type { Person } from '../people/people'

/** A record of dust removed from the machines, with photos and films. */
export interface DustCleaning { id: string, day: string, recorder: Person, files: string, written: Date }

export const recordedCleanings = defineEntity('dust cleanings', (): DustCleaning[] => [])

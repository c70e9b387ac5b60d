import { defineEntity } from '../../world'

/** The home sections that each user has folded, by user id. */
export const folded = defineEntity('foldedSections', () => new Map<string, string[]>())

import { defineEntity } from '../../world'

/** Sections that each user has folded on the home page, keyed by user id. */
export const foldedSections = defineEntity('foldedSections', () => new Map<string, string[]>())

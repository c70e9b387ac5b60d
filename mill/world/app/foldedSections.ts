import { defineEntity } from '../../world'

/** The sections that each user has folded on the home page, keyed by user id. */
export const foldedSections = defineEntity(() => new Map<string, string[]>())

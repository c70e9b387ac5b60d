import { defineEntity } from '../../world'

/** Ids of the stays whose door password the resident has read. */
export const readKeys = defineEntity(() => new Set<string>())

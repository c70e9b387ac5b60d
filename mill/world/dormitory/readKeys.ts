import { defineEntity } from '../../world'

/** Whose password of which door has been read, by the id of his stay. */
export const readKeys = defineEntity('door passwords read', () => new Set<string>())

import { shallowRef } from 'vue'

/**
 * Counts the user's changes, including refused ones: usually someone else was faster, so the data shown is out of
 * date. Pages reload when it grows.
 */
export const changes = shallowRef(0)

export const noteChange = () => { changes.value++ }

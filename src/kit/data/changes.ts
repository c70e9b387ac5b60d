import { shallowRef } from 'vue'

/**
 * Counts the user's changes, including refused ones: a refusal usually means that a colleague was faster and that the
 * data shown is out of date. Pages reload when the count grows.
 */
export const changes = shallowRef(0)

export const noteChange = () => { changes.value++ }

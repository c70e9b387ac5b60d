import { shallowRef } from 'vue'

/** Grows with all that the user has changed, and with all that was refused: it mostly was because others had been faster. */
export const changes = shallowRef(0)

export const noteChange = () => { changes.value++ }

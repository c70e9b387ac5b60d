/** Used by the pages on which leaders decide on corrections of punches. */
export { punchIn, punchRows, readCorrection } from './model'
export { usePunchLabel } from './usePunchLabel'

/** Used by the pages on which leaders decide on corrections of punches. */
export { punchRows } from './model'
export { usePunchLabel } from './usePunchLabel'

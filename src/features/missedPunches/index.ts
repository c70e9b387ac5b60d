/** Correction requests for the pages of approvers. */
export { punchRows } from './model'
export { usePunchLabel } from './usePunchLabel'

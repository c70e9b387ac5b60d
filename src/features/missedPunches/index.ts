/** What was asked for, for those who decide on it. */
export { punchRows } from './model'
export { usePunchLabel } from './usePunchLabel'

export type { Load } from './loader'
export { useLoad } from './useLoad'
export { useChoice, type Choice, type Entry } from './useChoice'
export type { Period, PeriodParams, ShiftParams } from './usePeriod'

import { useSystemStore } from '@/core'
import { usePeriod } from '@/kit'

/** The directors of a mill read half days, whoever works in a group its shifts. */
export const usePlateShift = (asked?: string) =>
  usePeriod(['YYCZ_USER', 'SCZG_USER'].includes(useSystemStore().currentRole ?? '') ? 'halfDay' : 'shift', { asked })

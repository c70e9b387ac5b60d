import { useSystemStore } from '@/core'
import { usePeriod } from '@/kit'

/** The shift whose plates are shown. Leaders of a mill can choose every shift, other users only those of their own schedule. */
export function usePlateShift(asked?: string) {
  const role = useSystemStore().currentRole
  return usePeriod(role === 'YYCZ_USER' || role === 'SCZG_USER' ? 'halfDay' : 'shift', { asked })
}

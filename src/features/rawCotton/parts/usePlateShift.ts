import { useSystemStore } from '@/core'
import { usePeriod } from '@/kit'

/** The shifts of plates: half days for directors of a mill, shifts of the group for others. */
export function usePlateShift(asked?: string) {
  const role = useSystemStore().currentRole
  return usePeriod(role === 'YYCZ_USER' || role === 'SCZG_USER' ? 'halfDay' : 'shift', { asked })
}

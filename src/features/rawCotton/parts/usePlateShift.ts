import { useSystemStore } from '@/core'
import { usePeriod } from '@/kit'

/** The directors of a mill read half days; people who work in a group read its shifts. */
export function usePlateShift(asked?: string) {
  const role = useSystemStore().currentRole
  return usePeriod(role === 'YYCZ_USER' || role === 'SCZG_USER' ? 'halfDay' : 'shift', { asked })
}

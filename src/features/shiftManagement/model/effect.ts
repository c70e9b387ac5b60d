import { t } from '@/texts'
import { stateOfShift, type ShiftTimes } from './times'

/**
 * The sentences that tell what follows if a leader takes people's shift or machines away after the shift, or puts other
 * people at the machines.
 */
const effects = { shift: 'staffing.losesShift', machines: 'staffing.losesMachines', people: 'staffing.paysOthers' } as const
export type Changed = keyof typeof effects

/** Returns a sentence that warns the leader before a change of a running or past shift. Empty for a coming shift. */
export function effectOf(shift: ShiftTimes, changed: Changed): string {
  const state = stateOfShift(shift)
  return state === 'ahead' ? '' : t(state === 'running' ? 'staffing.isRunning' : effects[changed])
}

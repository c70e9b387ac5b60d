import { t } from '@/texts'
import { stateOfShift, type ShiftTimes } from './times'

/**
 * The sentences that tell what follows if a leader takes people's shift or machines away after the shift, or puts other
 * people at the machines.
 */
const effects = { shift: 'staffing.losesShift', machines: 'staffing.losesMachines', people: 'staffing.paysOthers' } as const

/** Returns a sentence that warns the leader before a change of a running or past shift. Empty for a coming shift. */
export function effectOf(shift: ShiftTimes, changed: keyof typeof effects): string {
  const state = stateOfShift(shift)
  return state === 'ahead' ? '' : t(state === 'running' ? 'staffing.isRunning' : effects[changed])
}

/**
 * Warns the leader in a question, and refuses the change if the shift has ended before the answer: people would lose the
 * pay of the whole shift, but the question has told that it is running.
 */
export function createWarning(changed: keyof typeof effects) {
  let told = ''
  return {
    tell: (shift: ShiftTimes) => told = effectOf(shift, changed),
    check(shift: ShiftTimes) {
      const effect = effectOf(shift, changed)
      if (effect !== told && stateOfShift(shift) === 'over') throw new Error(effect)
    },
  }
}

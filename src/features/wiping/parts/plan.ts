import type { Tone } from '@/kit'
import type { PlanDay } from '../api'
import { isTailYarn } from '../model'

export type PlannedMachine = NonNullable<PlanDay['machines']>[number]

/** Late, done, or planned, which it also is while it is being wiped. No machine of the running day is late, also after midnight. */
export const planTone = (status: number | string | undefined, isOfRunningDay = false): Tone =>
  Number(status) === 0 && !isOfRunningDay ? 'alarm' : Number(status) === 3 ? 'done' : 'action'

/** A wiping can be moved as far ahead. The plan offers these months, so that the wiping is found there. */
export const monthsToMove = 2

export const canMove = ({ status }: PlannedMachine) => [0, 1].includes(Number(status))

/** Machines that share their numbers with others go by their names: "3A", "尾纱2机". */
export function planLabel({ machineNum, machineName = '' }: PlannedMachine, processCode: string | undefined) {
  const goesByName = processCode === 'WP_BL' || (processCode === 'WP_Roving' && isTailYarn({ machineName }))
  return goesByName && machineName.includes('号') ? machineName.replace(/号(.?).*/, '$1') : String(machineNum)
}

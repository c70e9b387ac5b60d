import type { Tone } from '@/kit'
import type { PlanDay } from '../api'
import { isTailYarn } from '../model'

export type PlannedMachine = NonNullable<PlanDay['machines']>[number]

/**
 * The colour of a planned wiping: red if it is late, green if it is done, otherwise grey. A wiping that was planned
 * for the day of the running shift isn't late yet, even after midnight.
 */
export const planTone = (status: number | string | undefined, isOfRunningDay = false): Tone =>
  Number(status) === 0 && !isOfRunningDay ? 'alarm' : Number(status) === 3 ? 'done' : 'quiet'

/** The number of months after this one to which a wiping can be moved. The plan shows the same months. */
export const monthsToMove = 2

export const canMove = ({ status }: PlannedMachine) => [0, 1].includes(Number(status))

/**
 * The label of a machine in the plan: its number, or a short name such as "3A" or "尾纱2机" if other machines have the
 * same number.
 */
export function planLabel({ machineNum, machineName = '' }: PlannedMachine, processCode: string | undefined) {
  const goesByName = processCode === 'WP_BL' || (processCode === 'WP_Roving' && isTailYarn({ machineName }))
  return goesByName && machineName.includes('号') ? machineName.replace(/号(.?).*/, '$1') : String(machineNum)
}

import type { Tone } from '@/kit'
import type { PlanDay } from '../api'
import { isTailYarn } from '../model'

export type PlannedMachine = NonNullable<PlanDay['machines']>[number]

/**
 * The colour of a planned wiping: late, done or planned. A running wiping counts as planned. Machines of the running
 * production day aren't late, even after midnight.
 */
export const planTone = (status: number | string | undefined, isOfRunningDay = false): Tone =>
  Number(status) === 0 && !isOfRunningDay ? 'alarm' : Number(status) === 3 ? 'done' : 'action'

/** The number of months by which a wiping can be moved ahead. The plan offers the same months. */
export const monthsToMove = 2

export const canMove = ({ status }: PlannedMachine) => [0, 1].includes(Number(status))

/** The label of a machine in the plan. Machines that share their number with others use their name: "3A", "尾纱2机". */
export function planLabel({ machineNum, machineName = '' }: PlannedMachine, processCode: string | undefined) {
  const goesByName = processCode === 'WP_BL' || (processCode === 'WP_Roving' && isTailYarn({ machineName }))
  return goesByName && machineName.includes('号') ? machineName.replace(/号(.?).*/, '$1') : String(machineNum)
}

import type { Tone } from '@/kit'
import { getPlan, type PlanDay } from '../api'
import { isTailYarn } from '../model'
import { shortName } from './words'

export type PlannedMachine = NonNullable<PlanDay['machines']>[number]

/** The states of a wiping in the plan. Elsewhere wipings have other numbers, `WipingStatus`. */
export const PlanStatus = { late: 0, waiting: 1, running: 2, done: 3 } as const

/**
 * The colour of a planned wiping: red if it is late, green if it is done, otherwise grey. A wiping that was planned
 * for the day of the running shift isn't late yet, even after midnight.
 */
export const planTone = (status: number | undefined, isOfRunningDay = false): Tone =>
  status === PlanStatus.late && !isOfRunningDay ? 'alarm' : status === PlanStatus.done ? 'done' : 'quiet'

/** The number of months after this one to which a wiping can be moved. The plan shows the same months. */
export const monthsToMove = 2

/** Returns the day for which a wiping is planned. The plan is searched in the months of the given days. */
export async function findPlannedDay(wipingId: string, of: { workProcedureId?: string }, ...days: (string | undefined)[]) {
  const months = [...new Set(days.flatMap(day => day?.slice(0, 7) ?? []))]
  const plans = await Promise.all(months.map(yearMonth => getPlan({ ...of, yearMonth })))
  const planned = plans.flatMap(plan => plan ?? []).find(({ machines }) => machines?.some(({ taskId }) => taskId === wipingId))
  return planned?.date?.slice(0, 10)
}

export const canMove = ({ status }: PlannedMachine) => status === PlanStatus.late || status === PlanStatus.waiting

/**
 * The label of a machine in the plan: its number, or a short name such as "3A" or "尾纱2机" if other machines have the
 * same number.
 */
export function planLabel({ machineNum = '', machineName = '' }: PlannedMachine, processCode: string | undefined) {
  const goesByName = processCode === 'WP_BL' || (processCode === 'WP_Roving' && isTailYarn({ machineName }))
  return goesByName && machineName.includes('号') ? shortName(machineName) : machineNum
}

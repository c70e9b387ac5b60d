import { formatShiftLabel, onSessionEnd } from '@/core'
import { shiftsBefore, type ShiftParams } from '@/kit'
import { now } from '@/platform'
import { codeOf, isWithinUndoWindow, TaskStatus, type MaintenanceTask } from '../model'
import type { Search } from './address'

type Tasks = readonly MaintenanceTask[]

/** Lists of past shifts in which nothing can be open any more. */
const settled = new Set<string>()
onSessionEnd(() => settled.clear())

const isOpen = ({ taskStatus }: MaintenanceTask) => codeOf(taskStatus) !== TaskStatus.done
const canReopen = ({ completeTime }: MaintenanceTask) => isWithinUndoWindow({ status: TaskStatus.done, doneTime: completeTime ?? '' })

/**
 * Adds the open tasks of earlier shifts to a list of the running shift: work goes on when the shift changes. The back end
 * lists a task only in the shift of its report. Lists of past shifts stay as they are.
 */
export async function withOpenTasks<Params extends ShiftParams & Search>(
  list: string,
  params: Params,
  ofShift: Promise<Tasks>,
  load: (params: Params) => Promise<Tasks>,
): Promise<MaintenanceTask[]> {
  const earlier = shiftsBefore(params, now()).map(async ({ planStartTime, planStartTimeX, planEndTimeX, shiftCodeName }) => {
    const key = `${list} ${planStartTimeX}`
    if (settled.has(key)) return []
    const tasks = await load({ ...params, planStartTime, planStartTimeX, planEndTimeX })
    if (!params.keyword && !tasks.some(task => isOpen(task) || canReopen(task))) settled.add(key)
    return tasks.filter(isOpen).map(task => ({ ...task, earlierShift: formatShiftLabel(planStartTime, shiftCodeName) }))
  })
  const [own, ...others] = await Promise.all([ofShift, ...earlier])
  const known = new Set(own.map(({ taskId }) => taskId))
  return [...own, ...others.flat().filter(({ taskId }) => !known.has(taskId))]
}

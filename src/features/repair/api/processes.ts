import { airConditioningId, alsoNamed, apiGet, listOf, NO_VALUE, number, record, text, textOrEmpty, type Read } from '@/core'
import { remember, shortProcessName } from '@/kit'
import { asSent } from '@/texts'

interface WorkProcedure {
  id: string
  /** The short name of the process, such as "细纱" */
  label: string
}

/** Equipment outside of yarn production. Its faults can be reported too, but the back end's list of processes lacks it. */
const plants: WorkProcedure[] = asSent([
  { id: airConditioningId, label: '空调' },
  { id: 'air_compressor', label: '空压机' },
  { id: 'other', label: '其他' },
])

export const getWorkProcedures = remember(async (): Promise<WorkProcedure[]> => {
  const readProcedure = record({ id: textOrEmpty, remark: alsoNamed(text, 'workProcedureName') })
  const reply = await apiGet('mesmultidata/AppWorkProcedures/list', listOf(readProcedure)) ?? []
  const processes = reply.map(({ id, remark }) => ({ id, label: shortProcessName(remark) || NO_VALUE }))
  return [...processes, ...plants]
})

export const readProcessCount = record({ workProcedureId: alsoNamed(textOrEmpty, 'id'), taskCount: number })

/** The number of tasks of each process, keyed by the id of the process. */
export const countsOf = (processes: readonly Read<typeof readProcessCount>[] | undefined): Record<string, number> =>
  Object.fromEntries((processes ?? []).map(({ workProcedureId, taskCount = 0 }) => [workProcedureId, taskCount]))

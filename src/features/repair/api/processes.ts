import { apiGet, NO_VALUE, rowsOf, type Rows } from '@/core'
import { remember } from '@/kit'
import { asSent } from '@/texts'

interface WorkProcedure {
  id: string
  /** Without "工序" */
  label: string
}

/** Faults are reported from them too, though no yarn runs through them. */
const plants: WorkProcedure[] = asSent([
  { id: 'A98A4838-B09E-4428-B41A-6E385160708E', label: '空调' },
  { id: 'air_compressor', label: '空压机' },
  { id: 'other', label: '其他' },
])

export const getWorkProcedures = remember(async (): Promise<WorkProcedure[]> => {
  const reply = await apiGet<Rows<{ id?: string | number, remark?: string, workProcedureName?: string }>>(
    'mesmultidata/AppWorkProcedures/list',
  )
  const processes = rowsOf(reply).map(({ id, remark, workProcedureName }) => ({
    id: String(id ?? ''),
    label: (remark || workProcedureName || '').trim().replace(/工序$/, '') || NO_VALUE,
  }))
  return [...processes, ...plants]
})

export interface ProcessCount { workProcedureId?: string | number, id?: string | number, taskCount?: number }

/** How many tasks each process has, by its id. */
export const countsOf = (processes: readonly ProcessCount[] | null | undefined): Record<string, number> =>
  Object.fromEntries((processes ?? []).map(({ workProcedureId, id, taskCount }) => [workProcedureId ?? id, Number(taskCount) || 0]))

import { processText, shortProcessName, useProcessStore } from '@/kit'
import { t } from '@/texts'
import { failed } from '../model'

interface OfProcess { workProcedureId?: string | null, workProcedureName?: string | null }

/** The name of a machine's process, in the user's language if the app knows the process. */
export function processName({ workProcedureId, workProcedureName }: OfProcess) {
  const known = useProcessStore().processes.data.find(({ id }) => id === workProcedureId)
  return processText(known?.label ?? shortProcessName(workProcedureName))
}

/**
 * The colour for the result of a score: red for a failure, green for a known good result, none for any other text of
 * the back end.
 */
export function verdictTone(result: string | null | undefined) {
  if (result?.includes(failed)) return 'alarm'
  return /合格|优秀/.test(result ?? '') ? 'done' : undefined
}

export const verdictText = (result: string | null | undefined) =>
  result === failed ? t('main_module.unqualified') : result === '合格' ? t('main_module.qualified') : result

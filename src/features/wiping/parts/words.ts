import { processText, shortProcessName, useProcessStore } from '@/kit'
import { t } from '@/texts'
import type { WipingRecord } from '../api'
import { failed } from '../model'

/** Returns a short name for a blowing machine: "2A" for "2号A清花机". */
export const shortName = (machineName: string) => machineName.replace(/号(.?).*/, '$1')

/** The names of the machines in a blowing line, which are wiped together. Undefined for all other machines. */
export const linesOf = ({ groupMachineList }: Pick<WipingRecord, 'groupMachineList'>) =>
  groupMachineList?.length
    ? groupMachineList.map(({ machineNo, machineName = '' }) => machineNo?.includes('_') ? shortName(machineName) : machineName).join('、')
    : undefined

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

import type { WipingRecord } from '../api'
import { blowingId } from '../model'

/** "2号A清花机" → "2A" */
const plateOf = ({ machineNo = '', machineName = '' }) =>
  machineName.includes('号') && machineNo.includes('_') ? machineName.replace(/号(.?).*/, '$1') : machineName

/** The machines of a blowing line that are wiped together; undefined for all other machines. */
export const linesOf = ({ workProcedureId, groupMachineList }: Pick<WipingRecord, 'workProcedureId' | 'groupMachineList'>) =>
  workProcedureId === blowingId ? groupMachineList?.map(plateOf).join('、') || '--' : undefined

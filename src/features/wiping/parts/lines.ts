import type { WipingRecord } from '../api'

/** Returns a short name for a blowing machine: "2A" for "2号A清花机". */
const plateOf = ({ machineNo = '', machineName = '' }) =>
  machineName.includes('号') && machineNo.includes('_') ? machineName.replace(/号(.?).*/, '$1') : machineName

/** The names of the machines in a blowing line, which are wiped together. Undefined for all other machines. */
export const linesOf = ({ groupMachineList }: Pick<WipingRecord, 'groupMachineList'>) =>
  groupMachineList?.length ? groupMachineList.map(plateOf).join('、') : undefined

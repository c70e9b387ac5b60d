import type { WipingRecord } from '../api'

/** Returns the number on a machine: "2号A清花机" becomes "2A". */
const plateOf = ({ machineNo = '', machineName = '' }) =>
  machineName.includes('号') && machineNo.includes('_') ? machineName.replace(/号(.?).*/, '$1') : machineName

/** The machines of a blowing line that are wiped together; undefined for all other machines. */
export const linesOf = ({ groupMachineList }: Pick<WipingRecord, 'groupMachineList'>) =>
  groupMachineList?.length ? groupMachineList.map(plateOf).join('、') : undefined

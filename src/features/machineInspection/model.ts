import {
  compareMachineCode, flag, getDisplayMachineLabel, listOf, oneOf, orElse, record, repairers, text, textOrEmpty, useSystemStore,
  workshops, type Read, type RoleCode,
} from '@/core'

/** The daily inspection of one machine. */
export const readInspection = record({
  id: textOrEmpty,
  machineNo: text,
  machineName: text,
  /** The code and the name of the work process */
  processName: text,
  process: text,
  workProcedureId: text,
  planDate: text,
  startTime: text,
  endTime: text,
  /** 0 not started, 1 under way, 2 done */
  status: text,
  isException: flag,
})
export type Inspection = Read<typeof readInspection>

/** One item of an inspection: 1 normal, 0 abnormal, missing if not checked yet. */
export const readItem = record({
  itemCode: textOrEmpty,
  itemName: textOrEmpty,
  checkResult: orElse(oneOf(0, 1), null),
  /** The repair requested for the item. A reported item stays abnormal. */
  repairReportId: text,
})
export type Item = Read<typeof readItem>

export const readChecklist = record({
  ...readInspection.fields,
  machineId: text,
  machineCode: text,
  itemList: listOf(readItem),
})
export type Checklist = Read<typeof readChecklist>

export const labelOf = (inspection: Inspection) => getDisplayMachineLabel(inspection, inspection.process || inspection.processName)

const inspectors: readonly RoleCode[] = [...repairers, 'XSWXDZ_USER']

/** Whether the user does the inspections. All others only read the results. */
export const useIsInspector = () => inspectors.includes(useSystemStore().currentRole!)

/** The processes in the workshop of a repairer or foreman, if it has several. Empty for all other roles, which see no tabs. */
export function useOwnProcesses(): readonly string[] {
  const role = useSystemStore().currentRole
  const own = Object.values(workshops).find(({ repairer, foreman }) => role === repairer || role === foreman)
  return own && own.processes.length > 1 ? own.processes : []
}

const placeOf = ({ processName }: Inspection) => [...workshops.drawing.processes, 'WP_TailYarn', processName].indexOf(processName!)

/** Sorts the machines of a drawing workshop by process until the first inspection begins. */
export function inOrderOfRound(rows: readonly Inspection[], ownProcesses: readonly string[]) {
  if (!ownProcesses.includes('WP_Roving') || rows.some(({ status }) => status !== '0')) return rows
  return [...rows].sort((one, other) => placeOf(one) - placeOf(other) || compareMachineCode(one.machineNo, other.machineNo))
}

import {
  compareMachineCode, flag, getDisplayMachineLabel, listOf, oneOf, orElse, record, repairers, text, textOrEmpty, useSystemStore,
  workshops, type Read, type RoleCode,
} from '@/core'

/** The daily look at a machine. */
export const readInspection = record({
  id: textOrEmpty,
  machineNo: text,
  machineName: text,
  /** The code and the name of its work process. */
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

/** One thing that is looked at: 1 normal, 0 abnormal, nothing yet. */
export const readItem = record({
  itemCode: textOrEmpty,
  itemName: textOrEmpty,
  checkResult: orElse(oneOf(0, 1), null),
  /** The repair that was called for: what was reported stays abnormal. */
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

/** Whether the user makes the round; all others read its results. */
export const useIsInspector = () => inspectors.includes(useSystemStore().currentRole!)

/** The processes of a repairer's or foreman's workshop, where it has several; all others see no tabs. */
export function useOwnProcesses(): readonly string[] {
  const role = useSystemStore().currentRole
  const own = Object.values(workshops).find(({ repairer, foreman }) => role === repairer || role === foreman)
  return own && own.processes.length > 1 ? own.processes : []
}

const placeOf = ({ processName }: Inspection) => [...workshops.drawing.processes, 'WP_TailYarn', processName].indexOf(processName!)

/** Before the round of a drawing workshop has begun, its machines stand along the way of the cotton. */
export function inOrderOfRound(rows: readonly Inspection[], ownProcesses: readonly string[]) {
  if (!ownProcesses.includes('WP_Roving') || rows.some(({ status }) => status !== '0')) return rows
  return [...rows].sort((one, other) => placeOf(one) - placeOf(other) || compareMachineCode(one.machineNo, other.machineNo))
}

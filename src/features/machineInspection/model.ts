import { compareMachineCode, getDisplayMachineLabel, useSystemStore, type RoleCode } from '@/core'

/** The daily look at a machine. */
export interface Inspection {
  id: string
  machineNo?: string | null
  machineName?: string | null
  /** The code and the name of its work process. */
  processName?: string | null
  process?: string | null
  workProcedureId?: string | null
  planDate?: string | null
  startTime?: string | null
  endTime?: string | null
  /** 0 not started, 1 under way, 2 done */
  status?: string | null
  isException?: boolean | number | null
}

/** One thing that is looked at: 1 normal, 0 abnormal, nothing yet. */
export interface Item {
  itemCode: string
  itemName: string
  checkResult: 0 | 1 | null
  /** The repair that was called for: what was reported stays abnormal. */
  repairReportId?: string | null
}

export interface Checklist extends Inspection {
  machineId?: string | null
  machineCode?: string | null
  itemList?: Item[] | null
}

export const labelOf = (inspection: Inspection) => getDisplayMachineLabel(inspection, inspection.process)

const inspectors: readonly RoleCode[] = ['XSWXG_USER', 'XSWXDZ_USER', 'ZLWXG_USER', 'BCWXG_USER', 'QSLWXG_USER', 'KTWXG_USER']

/** Who makes the round; all others read what came of it. */
export const useIsInspector = () => inspectors.includes(useSystemStore().currentRole!)

const drawing = ['WP_PreDraw', 'WP_Lap', 'WP_Combing', 'WP_EndDraw', 'WP_Roving']
const carding = ['WP_BL', 'WP_BP', 'WP_Card', 'WP_Auxiliary']
const winding = ['WP_Winding', 'WP_Package']

/** Workshops of several processes; all others see no tabs. */
const processes: Partial<Record<RoleCode, readonly string[]>> = {
  BCGDZ_USER: drawing, BCWXG_USER: drawing, QSLGDZ_USER: carding, QSLWXG_USER: carding, ZLGDZ_USER: winding, ZLWXG_USER: winding,
}
export const useOwnProcesses = () => processes[useSystemStore().currentRole!] ?? []

const placeOf = ({ processName }: Inspection) => [...drawing, 'WP_TailYarn', processName].indexOf(processName!)

/** Before the round of a drawing workshop has begun, its machines stand along the way of the cotton. */
export function inOrderOfRound(rows: readonly Inspection[], ownProcesses: readonly string[]) {
  if (!ownProcesses.includes('WP_Roving') || rows.some(({ status }) => status !== '0')) return rows
  return [...rows].sort((one, other) => placeOf(one) - placeOf(other) || compareMachineCode(one.machineNo, other.machineNo))
}

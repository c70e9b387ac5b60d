import {
  compareMachineCode, dateOnly, filledText, formatDateTime, getDisplayMachineLabel, idAsSent, listOf, oneOf, orElse, record, repairers,
  text, textOrEmpty, time, useSystemStore, withReceived, workshops, type Read, type Reader, type RoleCode,
} from '@/core'
import { nameOfProcess, withoutEarlier, type InfoRow } from '@/kit'
import { t } from '@/texts'

/** Whether an inspection found something abnormal. Some back ends send their own codes for it, such as 3. */
const isAbnormal: Reader<boolean | undefined> = sent => !!filledText(sent)

const codeIn = (sent: unknown) => /^WP_.+/.exec(text(sent) ?? '')?.[0]

/** The daily inspection of one machine. */
export const readInspection = record({
  id: textOrEmpty,
  machineNo: text,
  machineName: text,
  /** The code and the name of the work process. Some back ends send the code in `process`, and no `processName`. */
  processName: (sent, { process }) => codeIn(process) ?? text(sent),
  process: sent => codeIn(sent) ? '' : text(sent),
  workProcedureId: text,
  planDate: dateOnly,
  startTime: time,
  endTime: time,
  /** 0 not started, 1 under way, 2 done */
  status: text,
  isException: isAbnormal,
  /** The name of the day before, for an inspection that is still under way. Added by the app. */
  earlierShift: text,
})
export type Inspection = Read<typeof readInspection>

/** An item to check in an inspection. `checkResult` is 1 for normal, 0 for abnormal, and null if the item isn't checked yet. */
const readItem = withReceived(record({
  itemCode: textOrEmpty,
  itemName: textOrEmpty,
  checkResult: orElse(oneOf(0, 1), null),
  /** The id of the repair that was requested for the item. Such an item can't be set to normal. */
  repairReportId: sent => filledText(sent) && idAsSent(sent),
}))
/** Items in forms that older versions of the app have stored lack `received`. */
export type Item = Omit<Read<typeof readItem>, 'received'> & { received?: object }

export const readChecklist = record({
  ...readInspection.fields,
  machineId: idAsSent,
  machineCode: text,
  itemList: listOf(readItem),
})
export type Checklist = Read<typeof readChecklist>

export const labelOf = (inspection: Inspection) => getDisplayMachineLabel(inspection, inspection.process || inspection.processName)

export const isTailYarn = ({ processName }: Inspection) => processName === 'WP_TailYarn'

/** The name of the machine's process. A single inspection has only the code of the process. */
export const processOf = (inspection: Inspection) =>
  nameOfProcess({ code: inspection.processName ?? '', label: inspection.process ?? '' })
  || (isTailYarn(inspection) ? t('inspection.tailYarn') : '')

/** Returns the rows that name a machine. Users with several processes also see its process, since the numbers repeat. */
export const machineRows = (inspection: Inspection): InfoRow[] => [
  { label: t('fault_module.machineNumber'), value: labelOf(inspection) },
  { label: t('home_module.process'), value: processOf(inspection), show: useOwnProcesses().length > 0 },
]

/** Returns the rows above the items of an inspection: the machine, and the time at which the inspection was finished. */
export const headOf = (inspection: Inspection) => [
  ...machineRows(inspection),
  { label: t('inspection.finishedAt'), value: formatDateTime(inspection.endTime, 'yyyy-MM-dd HH:mm') },
]

const inspectors: readonly RoleCode[] = [...repairers, 'XSWXDZ_USER']

/** Whether the user does inspections. Users of other roles only read the results. */
export const useIsInspector = () => inspectors.includes(useSystemStore().currentRole!)

/**
 * Returns the work processes in the workshop of a repairer or foreman, if there are several. Empty for all other
 * roles, which see no tabs.
 */
export function useOwnProcesses(): readonly string[] {
  const role = useSystemStore().currentRole
  const own = Object.values(workshops).find(({ repairer, foreman }) => role === repairer || role === foreman)
  return own && own.processes.length > 1 ? own.processes : []
}

const placeOf = ({ processName }: Inspection) => [...workshops.drawing.processes, 'WP_TailYarn', processName].indexOf(processName!)

/**
 * Sorts the inspections of a drawing workshop by work process and machine number, as long as no inspection of the day
 * has begun. After that the order of the back end stays. Unfinished inspections of the day before come first.
 */
export function inOrderOfRound(rows: readonly Inspection[], ownProcesses: readonly string[]) {
  const ofDay = withoutEarlier(rows)
  if (!ownProcesses.includes('WP_Roving') || ofDay.some(({ status }) => status !== '0')) return rows
  const sorted = ofDay.sort((one, other) => placeOf(one) - placeOf(other) || compareMachineCode(one.machineNo, other.machineNo))
  return [...rows.filter(({ earlierShift }) => earlierShift), ...sorted]
}

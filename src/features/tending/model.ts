import type { Tone } from '@/kit'
import { groupInWords, listOf, record, shiftInWords, text, type Read } from '@/core'
import { asSent, t, type TextKey } from '@/texts'

/** A machine that a worker tends, with figures that depend on the process. */
const readTendedMachine = record({ machineNum: text })
export type TendedMachine = Read<typeof readTendedMachine> & Record<string, unknown>

/** The machines of one process. A reply can have several such entries for the same process. */
export const readProcessMachines = record({
  processName: text,
  machineDetails: listOf(readTendedMachine),
})
export type ProcessMachines = Read<typeof readProcessMachines>

interface MachineGroup {
  process: string
  machines: readonly TendedMachine[]
}

const processes = [
  'WP_BP', 'WP_Card', 'WP_Combing', 'WP_Lap', 'WP_EndDraw', 'WP_PreDraw', 'WP_Spinning', 'WP_Winding', 'WP_Roving',
  'WP_Package', 'WP_Auxiliary',
] as const

const placeOf = (process: string) => (processes as readonly string[]).indexOf(process)

/** Groups machines by process, in the order of `processes`. If bale pluckers are among them, all other machines are left out. */
export function groupMachines(reply: readonly ProcessMachines[]): MachineGroup[] {
  const merged = new Map<string, TendedMachine[]>()
  for (const { processName, machineDetails } of reply) {
    const process = processName ?? ''
    if (machineDetails?.length) merged.set(process, [...merged.get(process) ?? [], ...machineDetails])
  }
  const groups = [...merged].map(([process, machines]) => ({ process, machines }))
  const pluckers = groups.filter(({ process }) => process === 'WP_BP')
  const orderOf = ({ process }: MachineGroup) => placeOf(process) < 0 ? processes.length : placeOf(process)
  return pluckers.length ? pluckers : groups.sort((one, other) => orderOf(one) - orderOf(other))
}

/** The name for the machines of a process. */
export function machineKind(process: string) {
  const known = processes[placeOf(process)]
  return known ? t(`machine.${known}`) : process || t('grandstand.unknownProcess')
}

interface Tended { shiftGroupCode?: string | null, shiftCode?: string | null }

/** The shift group and the shift: "甲(早班)". For day workers both have the same name, which is shown once. */
export function tendedShift({ shiftGroupCode, shiftCode }: Tended) {
  const group = groupInWords(shiftGroupCode)
  return (shiftCode ?? '') === (shiftGroupCode ?? '') ? group : `${group}(${shiftInWords(shiftCode)})`
}

/** Sorts machine numbers by their digits and ignores all other characters. */
export const inOrderOfDigits = (numbers: readonly string[]) =>
  [...numbers].sort((one, other) => Number(one.replace(/\D/g, '')) - Number(other.replace(/\D/g, '')))

interface State { text: string, tone: Tone }

const runStates: { words: readonly (string | number)[], text: TextKey, tone: Tone }[] = [
  { words: asSent([1, '离线', 'OffLine']), text: 'my_watch_machine_module.runStatusOffline', tone: 'quiet' },
  { words: asSent([2, '告警', 'Alarm']), text: 'my_watch_machine_module.runStatusAlarm', tone: 'waiting' },
  { words: asSent([3, '停止', 'Stop']), text: 'my_watch_machine_module.runStatusStop', tone: 'alarm' },
  { words: asSent([4, '运行', 'Run']), text: 'my_watch_machine_module.runStatusRun', tone: 'done' },
]

/** Whether a machine is running, in words and colour. */
export function runState(status: string | number | null | undefined): State | undefined {
  const state = runStates.find(({ words }) => words.some(word => String(word) === String(status)))
  return state && { text: t(state.text), tone: state.tone }
}

/**
 * The state of a machine's wiping. 0: in progress, 1 to 7: done that many days ago, 8: planned for today, all others:
 * done today.
 */
export function wipingState(status: string | number | null | undefined): State | undefined {
  if (status == null || String(status).trim() === '') return undefined
  const days = Number(status)
  if (days === 0) return { text: t('my_watch_machine_module.wipingInProgress'), tone: 'waiting' }
  if (days === 8) return { text: t('my_watch_machine_module.todayPendingWiping'), tone: 'waiting' }
  if (days >= 1 && days <= 7) return { text: t('my_watch_machine_module.daysAgoWiping', { days }), tone: 'quiet' }
  return { text: t('my_watch_machine_module.wipingCompleted'), tone: 'done' }
}

import type { Tone } from '@/kit'
import { groupInWords, listOf, record, shiftInWords, text, type Read } from '@/core'
import { asSent, t, type TextKey } from '@/texts'

/** A tended machine with the figures of its process. */
const readTendedMachine = record({ machineNum: text })
export type TendedMachine = Read<typeof readTendedMachine> & Record<string, unknown>

/** Machines by process. One process can have several entries. */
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

/** Groups machines by process, in the order of `processes`. Users who tend bale pluckers see only the pluckers. */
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

/** The name of a process's machines. */
export function machineKind(process: string) {
  const known = processes[placeOf(process)]
  return known ? t(`machine.${known}`) : process || t('grandstand.unknownProcess')
}

interface Tended { shiftGroupCode?: string | null, shiftCode?: string | null }

/** "甲(早班)". Day workers have one name for both. */
export function tendedShift({ shiftGroupCode, shiftCode }: Tended) {
  const group = groupInWords(shiftGroupCode)
  return (shiftCode ?? '') === (shiftGroupCode ?? '') ? group : `${group}(${shiftInWords(shiftCode)})`
}

/** Sorts by all digits of a number, ignoring other characters. */
export const inOrderOfDigits = (numbers: readonly string[]) =>
  [...numbers].sort((one, other) => Number(one.replace(/\D/g, '')) - Number(other.replace(/\D/g, '')))

interface State { text: string, tone: Tone }

const runStates: { words: readonly (string | number)[], text: TextKey, tone: Tone }[] = [
  { words: asSent([1, '离线', 'OffLine']), text: 'my_watch_machine_module.runStatusOffline', tone: 'quiet' },
  { words: asSent([2, '告警', 'Alarm']), text: 'my_watch_machine_module.runStatusAlarm', tone: 'waiting' },
  { words: asSent([3, '停止', 'Stop']), text: 'my_watch_machine_module.runStatusStop', tone: 'alarm' },
  { words: asSent([4, '运行', 'Run']), text: 'my_watch_machine_module.runStatusRun', tone: 'done' },
]

/** The running state of a machine. */
export function runState(status: string | number | null | undefined): State | undefined {
  const state = runStates.find(({ words }) => words.some(word => String(word) === String(status)))
  return state && { text: t(state.text), tone: state.tone }
}

/** When a machine was wiped: 0 now, 1 to 7 days ago, 8 planned for today, other values today. */
export function wipingState(status: string | number | null | undefined): State | undefined {
  if (status == null || String(status).trim() === '') return undefined
  const days = Number(status)
  if (days === 0) return { text: t('my_watch_machine_module.wipingInProgress'), tone: 'action' }
  if (days === 8) return { text: t('my_watch_machine_module.todayPendingWiping'), tone: 'waiting' }
  if (days >= 1 && days <= 7) return { text: t('my_watch_machine_module.daysAgoWiping', { days }), tone: 'quiet' }
  return { text: t('my_watch_machine_module.wipingCompleted'), tone: 'done' }
}

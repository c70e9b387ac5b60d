import type { Tone } from '@/kit'
import { groupInWords, listOf, record, shiftInWords, text, type Read } from '@/core'
import { asSent, t, type TextKey } from '@/texts'

/** A machine that the user tends, with the figures of its work process. */
const readTendedMachine = record({ machineNum: text })
export type TendedMachine = Read<typeof readTendedMachine> & Record<string, unknown>

/** As the back end tells them: of one process there may be several. */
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

/** One group a process, in the order of the list above. Who tends bale pluckers is shown nothing else. */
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

/** What the machines of a process are called. */
export function machineKind(process: string) {
  const known = processes[placeOf(process)]
  return known ? t(`machine.${known}`) : process || t('grandstand.unknownProcess')
}

interface Tended { shiftGroupCode?: string | null, shiftCode?: string | null }

/** "甲(早班)"; day people have one name for both. */
export function tendedShift({ shiftGroupCode, shiftCode }: Tended) {
  const group = groupInWords(shiftGroupCode)
  return (shiftCode ?? '') === (shiftGroupCode ?? '') ? group : `${group}(${shiftInWords(shiftCode)})`
}

/** By all digits of a number, whatever stands between them. */
export const inOrderOfDigits = (numbers: readonly string[]) =>
  [...numbers].sort((one, other) => Number(one.replace(/\D/g, '')) - Number(other.replace(/\D/g, '')))

interface State { text: string, tone: Tone }

const runStates: { words: readonly (string | number)[], text: TextKey, tone: Tone }[] = [
  { words: asSent([1, '离线', 'OffLine']), text: 'my_watch_machine_module.runStatusOffline', tone: 'quiet' },
  { words: asSent([2, '告警', 'Alarm']), text: 'my_watch_machine_module.runStatusAlarm', tone: 'waiting' },
  { words: asSent([3, '停止', 'Stop']), text: 'my_watch_machine_module.runStatusStop', tone: 'alarm' },
  { words: asSent([4, '运行', 'Run']), text: 'my_watch_machine_module.runStatusRun', tone: 'done' },
]

/** Whether a machine runs. */
export function runState(status: string | number | null | undefined): State | undefined {
  const state = runStates.find(({ words }) => words.some(word => String(word) === String(status)))
  return state && { text: t(state.text), tone: state.tone }
}

/** When a machine was cleaned: 0 stands for now, 1 to 7 for so many days ago, 8 for today still to come, all else for today. */
export function wipingState(status: string | number | null | undefined): State | undefined {
  if (status == null || String(status).trim() === '') return undefined
  const days = Number(status)
  if (days === 0) return { text: t('my_watch_machine_module.wipingInProgress'), tone: 'action' }
  if (days === 8) return { text: t('my_watch_machine_module.todayPendingWiping'), tone: 'waiting' }
  if (days >= 1 && days <= 7) return { text: t('my_watch_machine_module.daysAgoWiping', { days }), tone: 'quiet' }
  return { text: t('my_watch_machine_module.wipingCompleted'), tone: 'done' }
}

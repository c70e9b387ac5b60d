import { t } from '@/texts'

/** A machine that the user tends, with the figures of its work process. */
export type TendedMachine = { machineNum?: string | number } & Record<string, unknown>

/** As the back end tells them: of one process there may be several. */
export interface ProcessMachines {
  processName?: string | null
  machineDetails?: readonly TendedMachine[] | null
}

interface MachineGroup {
  process: string
  machines: readonly TendedMachine[]
}

const processes = [
  'WP_BP', 'WP_Card', 'WP_Combing', 'WP_Lap', 'WP_EndDraw', 'WP_PreDraw', 'WP_Spinning', 'WP_Winding', 'WP_Roving', 'WP_Package', 'WP_Auxiliary',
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
  const group = shiftGroupCode ?? ''
  return (shiftCode ?? '') === group ? group : `${group}(${shiftCode ?? ''})`
}

/** By all digits of a number, whatever stands between them. */
export const inOrderOfDigits = (numbers: readonly string[]) =>
  [...numbers].sort((one, other) => Number(one.replace(/\D/g, '')) - Number(other.replace(/\D/g, '')))

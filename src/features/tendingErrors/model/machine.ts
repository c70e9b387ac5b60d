import { asSent } from '@/texts'

/** A machine that the user tends. Lists and stored reports have different names for its fields. */
export interface TendedMachine {
  key: string
  machineNo: string
  machineNum: string
  machineId?: string
  machineCode?: string
  machineName: string
  processName: string
  shiftId?: string
  /** The user's share of the machine. 1 is the whole machine. */
  proportion?: number
}

export type Fields = Record<string, unknown>

export const textOf = (...values: unknown[]) => String(values.find(value => value != null) ?? '')
const firstFilled = (...values: unknown[]) => values.map(value => textOf(value).trim()).find(Boolean)

export function toMachine(fields: Fields): TendedMachine {
  const { machineNo, machineNum, machineId, machineCode, machineName, shiftId } = fields
  const number = textOf(machineNum, machineNo)
  const proportion = fields.proportion ?? fields.applyProportion
  const machine = {
    machineNo: textOf(machineNo, machineNum),
    machineNum: number,
    machineId: textOf(machineId, machineCode, machineNo, machineNum) || undefined,
    machineCode: textOf(machineCode, machineId) || undefined,
    machineName: textOf(machineName, machineNo, number),
    processName: firstFilled(fields.processName, fields.workProcedureCode, fields.workProcedureName) ?? '',
    shiftId: textOf(shiftId) || undefined,
    proportion: proportion == null ? undefined : Number(proportion),
  }
  return { ...machine, key: firstFilled(machine.machineId, machine.machineCode, machine.machineNo, machine.machineName) ?? '' }
}

export const toMachines = (list: readonly Fields[]) => list.map(toMachine).filter(({ key }) => key)

/**
 * A short label for a machine: its number, with a letter if several machines have the same number, such as "12预",
 * "12末" or "5B".
 */
export function machineTag({ machineNum, machineNo, machineName, processName }: TendedMachine) {
  const tag = firstFilled(machineNum, machineNo, /\d+/.exec(machineName)?.[0], machineName)
  if (!tag) return ''
  if (/WP_PreDraw|预并/.test(processName + machineName)) return tag + asSent('预')
  if (/WP_EndDraw|末并/.test(processName + machineName)) return tag + asSent('末')
  const unit = /^WP_B[LP]$|清花|抓棉/.test(processName) && machineName.split('号')[1]?.trim()[0]
  return tag + (unit || '')
}

export const shareOf = ({ proportion }: TendedMachine) => proportion ?? 1

/**
 * Adds the machines of an earlier report, since the user may no longer tend them. For machines in both lists, the
 * values of the report count.
 */
export function mergeMachines(machines: readonly TendedMachine[], earlier: readonly TendedMachine[] = []) {
  const reported = new Map(earlier.map(machine => [machine.key, machine]))
  const known = new Set(machines.map(({ key }) => key))
  return [...machines.map(machine => ({ ...machine, ...reported.get(machine.key) })), ...earlier.filter(({ key }) => !known.has(key))]
}

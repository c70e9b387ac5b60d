/*
 * Repeats `machineNo` as `machineNum`; `processName` carries the process code, not its name.
 */
import { type Machine, machineRow } from './machines'

export const tendedRow = (machine: Machine) =>
  ({ ...machineRow(machine), machineNum: machine.machineNo, processName: machine.process.code })

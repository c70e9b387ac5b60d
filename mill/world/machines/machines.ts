import { defineEntity } from '../../world'
import { factories, type Factory } from '../people/factories'
import { allProcesses, type Process } from './processes'

export interface Machine {
  machineId: string
  machineNo: string
  machineName: string
  machineCode: string
  process: Process
  factory: Factory
}

/**
 * Processes whose machines stand in lines. The machines of a line have the same number and differ by a letter, such
 * as "1A" and "1B".
 */
const inLines = ['WP_BL', 'WP_BP']

function numberAndName({ code, machine }: Process, place: number) {
  if (inLines.includes(code)) {
    const line = String(Math.floor(place / 2) + 1)
    return { machineNo: line, machineName: `${line}号${'AB'[place % 2]}${machine}` }
  }
  const machineNo = String(place + 1)
  return { machineNo, machineName: code === 'WP_TailYarn' ? `尾纱${machineNo}号机` : `${machineNo}号${machine}` }
}

export const machinesIn = defineEntity((_, factory: Factory, processCode: string): readonly Machine[] =>
  allProcesses.filter(({ code }) => code === processCode).flatMap(process => Array.from({ length: process.machines }, (_, place) => {
    const machineCode = `${process.code.slice(3)}-${String(place + 1).padStart(3, '0')}`
    return { ...numberAndName(process, place), machineCode, machineId: `${factory.factoryCode}-${machineCode}`, process, factory }
  })))

export const machines = defineEntity(world =>
  factories.flatMap(factory => allProcesses.flatMap(({ code }) => machinesIn(world, factory, code))))

/** The number written on a machine. For machines in lines it includes the letter, such as "1A". */
export const plateOf = ({ machineName }: Pick<Machine, 'machineName'>) => machineName.replace(/号([A-Z]?).*/, '$1')

/** The response fields for a machine in a list from which users choose. */
export const machineRow = ({ machineId, machineNo, machineName, machineCode }: Machine) =>
  ({ machineId, machineNo, machineName, machineCode })

export const tendedRow = (machine: Machine) =>
  ({ ...machineRow(machine), machineNum: machine.machineNo, processName: machine.process.code })

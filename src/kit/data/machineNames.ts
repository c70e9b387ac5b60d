import {
  electricians, formatMachineNumbers, getDisplayMachineLabel, processNames, useSystemStore, workshopOf, type ProcessCode,
} from '@/core'
import { wordText } from '@/texts'
import { processText, shortProcessName } from './processText'
import { isOfSeveralMills } from './stores/userFactory'

/** The fields by which a machine is named. The processes and the mills number their machines from 1. */
export interface NamedMachine {
  machineNo?: string | null
  machineName?: string | null
  workProcedureName?: string | null
  factoryName?: string | null
}

/** The process and the mill of the user's machines. Missing for users who look after machines of several. */
function ownPlace() {
  const { sessionInfo, currentRole } = useSystemStore()
  const isOfSeveral = electricians.some(role => role === currentRole) || (workshopOf(currentRole)?.processes.length ?? 0) > 1
  return {
    process: isOfSeveral ? undefined : processNames[sessionInfo?.processName as ProcessCode],
    mill: isOfSeveralMills(currentRole) ? undefined : sessionInfo?.factoryName,
  }
}

/**
 * Tells what must be named besides the numbers of some machines: the processes and the mills, unless all are the
 * user's own. Names in `known`, the labels of the page's tabs, needn't be repeated.
 */
export function findAmbiguity(machines: readonly NamedMachine[], known = '') {
  const { process, mill } = ownPlace()
  const needs = (own: string | undefined, name: string | null | undefined) => !!name && name !== own && !known.includes(processText(name)!)
  return {
    process: machines.some(({ workProcedureName }) => needs(process, shortProcessName(workProcedureName))),
    mill: machines.some(({ factoryName }) => needs(mill, factoryName)),
  }
}

/** The complete name of a machine: "纺二厂 末并 2". */
export const fullMachineName = ({ factoryName, ...machine }: NamedMachine) =>
  [wordText(factoryName), processText(shortProcessName(machine.workProcedureName)), getDisplayMachineLabel(machine)].filter(Boolean).join(' ')

/** Names machines in a sentence, with their processes and mills where their numbers aren't enough: "末并 1–3、精梳 2". */
export function nameMachines(machines: readonly NamedMachine[]) {
  const { process, mill } = findAmbiguity(machines)
  return formatMachineNumbers(machines.map(({ factoryName, workProcedureName, ...machine }) => {
    const place = fullMachineName({ factoryName: mill ? factoryName : '', workProcedureName: process ? workProcedureName : '' })
    return `${place} ${getDisplayMachineLabel(machine, workProcedureName)}`.trim()
  }))
}

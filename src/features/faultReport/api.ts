/*
 * Loads the equipment and machines that a fault can be reported for, and sends the finished
 * report. The id of the chosen equipment selects the list of machines, and `reportFault` flattens
 * the chosen mill, equipment and machine into the fields of one request.
 */
import { alsoNamed, apiGet, apiPost, idAsSent, listOf, path, record, text, textOrEmpty, type Id, type Read } from '@/core'
import { remember, type Entry } from '@/kit'
import type { Fault } from '@/shared/faults'
import { otherEquipment, type Equipment } from './model'

export const getEquipment = remember(async () => {
  const readProcess = record({ id: idAsSent, remark: alsoNamed(textOrEmpty, 'workProcedureName') })
  const processes = await apiGet('mesmultidata/AppWorkProcedures/list', listOf(readProcess)) ?? []
  // Processes without a name are left out, since the name is what the user picks and what
  // identifies the choice. The fixed equipment comes last.
  return [...processes.filter(({ remark }) => remark), ...otherEquipment]
})

const readMachine = record({
  machineId: idAsSent,
  machineNo: text,
  machineName: text,
  machineCode: text,
})
type Machine = Read<typeof readMachine>

export interface MachinesAsked {
  equipmentId: Id
  /** The code of the selected mill. The default is the user's own mill. */
  mill?: string | null
}

export const getMachines = ({ equipmentId, mill }: MachinesAsked) => apiGet(mill
  ? path`mesmultidata/AppMachines/getFactoryAndWprocedureMachineList/${mill}/${equipmentId}`
  : path`mesmultidata/AppMachines/wProcedureMachinelist/${equipmentId}`, listOf(readMachine))

export interface Report extends Fault {
  mill?: Entry
  equipment: Equipment
  machine?: Machine
}

/**
 * Missing and empty values are sent as null, for example the id of equipment that has none.
 * `fault` is spread last, so its own fields win over the defaults above it.
 */
export const reportFault = ({ mill, equipment, machine, ...fault }: Report) => apiPost({
  url: 'admin/sysRepairReport',
  data: {
    factoryCode: mill?.value ?? null,
    factoryName: mill?.label ?? null,
    workProcedureId: equipment.id || null,
    workProcedureName: equipment.remark,
    machineId: machine?.machineId || null,
    machineName: machine?.machineName || null,
    machineNo: machine?.machineNo || null,
    machineCode: machine?.machineCode || null,
    faultAudios: '',
    ...fault,
  },
})

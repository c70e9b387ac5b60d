import { apiGet, apiPost, path } from '@/core'
import { remember } from '@/kit'
import type { Fault } from '@/shared/faults'
import { otherEquipment, type Equipment } from './model'

export const getEquipment = remember(async () => {
  const processes = await apiGet<Equipment[] | null>('mesmultidata/AppWorkProcedures/list') ?? []
  return [...processes.filter(({ remark }) => remark), ...otherEquipment]
})

interface Machine {
  machineId: string
  machineNo?: string | null
  machineName?: string | null
  machineCode?: string | null
}

export interface MachinesAsked {
  equipmentId: string
  /** The selected mill. The default is the user's own. */
  mill?: string | null
}

export const getMachines = ({ equipmentId, mill }: MachinesAsked) => apiGet<Machine[]>(mill
  ? path`mesmultidata/AppMachines/getFactoryAndWprocedureMachineList/${mill}/${equipmentId}`
  : path`mesmultidata/AppMachines/wProcedureMachinelist/${equipmentId}`)

export interface Report extends Fault {
  mill?: { factoryCode: string, factoryName: string }
  equipment: Equipment
  machine?: Machine
}

export const reportFault = ({ mill, equipment, machine, ...fault }: Report) => apiPost({
  url: 'admin/sysRepairReport',
  data: {
    factoryCode: mill?.factoryCode ?? null,
    factoryName: mill?.factoryName ?? null,
    workProcedureId: equipment.id ?? null,
    workProcedureName: equipment.remark,
    machineId: machine?.machineId ?? null,
    machineName: machine?.machineName || null,
    machineNo: machine?.machineNo || null,
    machineCode: machine?.machineCode || null,
    faultAudios: '',
    ...fault,
  },
})

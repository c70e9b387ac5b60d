import { apiGet, apiPost, path } from '@/core'
import { remember, type Page } from '@/kit'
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
  /** Where the user has chosen one; else it is his own. */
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

/** Whether a fault has been reported although the answer got lost: nobody sends the same photos twice. */
export async function isReported({ faultFiles }: Fault) {
  const { records } = await apiGet<Page<Partial<Fault>>>({
    url: 'admin/mesMaintenanceTask/page',
    params: { current: 1, size: 10, taskClass: 1 },
  })
  return records.some(task => task.faultFiles === faultFiles)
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

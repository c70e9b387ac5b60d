import { number, record, text, textOrEmpty, type Read } from '@/core'

/**
 * One fault of one machine. Mechanics and electricians may both work on it. Each of these trades has a state, a
 * worker and times of its own, in addition to those of the whole task.
 */
export const readMaintenanceTask = record({
  taskId: textOrEmpty,
  /** 0 raised by the machine's alarm, 1 reported by a person */
  taskClass: number,
  taskStatus: number,
  /** 0 the machine stands still, 1 it runs */
  isStop: number,
  taskTag: text,
  taskDesc: text,

  machineNo: text,
  machineName: text,
  workProcedureName: text,
  factoryName: text,

  createName: text,
  reporterTime: text,
  faultFiles: text,
  /** Seconds from the report to the repair, or until now */
  faultDuration: number,
  /** The last worker who gave the task back, and the time */
  cancelLog: record({ createName: text, operationTime: text }),

  mechanicStatus: number,
  mechanicName: text,
  mechanicGrabTime: text,
  mechanicCompleteTime: text,
  mechanicDuration: number,
  mechanicRecord: text,
  mechanicFiles: text,

  transferElectricTime: text,
  electricStatus: number,
  electricName: text,
  electricGrabTime: text,
  electricCompleteTime: text,
  electricDuration: number,
  electricRecord: text,
  electricFiles: text,

  completeTime: text,
  recheckStatus: number,
  recheckTime: text,
  recheckName: text,
  /** Missing or empty until the reporter has rated the repair */
  evaluateStatus: number,
  evaluateRemark: text,
  evaluateFiles: text,

  /** The name of an earlier shift, for an open task in the list of a later one. Added by the app. */
  earlierShift: text,
})
export type MaintenanceTask = Read<typeof readMaintenanceTask>

export const TaskStatus = { waiting: 0, withMechanic: 1, forElectrician: 2, withElectrician: 3, done: 9 } as const

/** The state of a task for one of the trades. */
export const TradeStatus = { open: 0, inRepair: 1, handedOver: 2, done: 9 } as const

export const RecheckStatus = { pending: 0, rejected: 1, passed: 9 } as const

/** The reporter's rating for a repair that didn't fix the fault. */
export const FALSE_REPAIR = 9

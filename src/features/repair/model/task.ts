type Text = string | null
/** "YYYY-MM-DD HH:mm:ss" */
type Time = Text
/** Ids of stored photos and videos, joined by "," */
type Files = Text

/**
 * One fault of one machine. Two trades may work on it, the mechanics and the electricians:
 * each has a state, a worker and times of its own, beside those of the whole task.
 */
export interface MaintenanceTask {
  taskId: string
  /** 0 raised by the machine's alarm, 1 reported by a person */
  taskClass?: number
  taskStatus?: number
  /** 0 the machine stands still, 1 it runs */
  isStop?: number | null
  taskTag?: Text
  taskDesc?: Text

  machineNo?: Text
  machineName?: Text
  workProcedureName?: Text
  factoryName?: Text

  createName?: Text
  reporterTime?: Time
  faultFiles?: Files
  /** Seconds since the report; until the repair, once there is one */
  faultDuration?: number | null
  /** Who last gave the task back after he had grabbed it */
  cancelLog?: { createName?: Text, operationTime?: Time } | null

  mechanicStatus?: number | null
  mechanicName?: Text
  mechanicGrabTime?: Time
  mechanicCompleteTime?: Time
  mechanicDuration?: number | null
  mechanicRecord?: Text
  mechanicFiles?: Files

  transferElectricTime?: Time
  electricStatus?: number | null
  electricName?: Text
  electricGrabTime?: Time
  electricCompleteTime?: Time
  electricDuration?: number | null
  electricRecord?: Text
  electricFiles?: Files

  completeTime?: Time
  recheckStatus?: number | string | null
  recheckTime?: Time
  recheckName?: Text
  /** Missing or empty until the reporter has rated the repair */
  evaluateStatus?: number | string | null
  evaluateRemark?: Text
  evaluateFiles?: Files

  /** Names the shift of a task that is still open and stands in the list of a later shift. The app adds it. */
  earlierShift?: string
}

export const TaskStatus = { waiting: 0, withMechanic: 1, forElectrician: 2, withElectrician: 3, done: 9 } as const

/** The state of a task for one of the trades. */
export const TradeStatus = { open: 0, inRepair: 1, handedOver: 2, done: 9 } as const

export const RecheckStatus = { pending: 0, rejected: 1, passed: 9 } as const

/** The rating by which a reporter says that nothing was mended. */
export const FALSE_REPAIR = 9

/** A code that may come as a number or as its digits; undefined where there is none. */
export const codeOf = (value: number | string | null | undefined) => value == null || value === '' ? undefined : Number(value)

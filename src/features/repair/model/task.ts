import { alsoNamed, fileIds, flag, idAsSent, number, orElse, record, text, time, type Read, type Reader } from '@/core'

/** Reads the state of one trade. Some back ends write 3 for a part in repair, as they do for the whole task. */
const tradeStatus: Reader<number | undefined> = sent => {
  const status = number(sent)
  return status === TaskStatus.withElectrician ? TradeStatus.inRepair : status
}

/**
 * A fault of a machine, to be repaired. Mechanics and electricians may both work on it, so each of these trades has a
 * state, a worker and times of its own.
 */
const readTask = record({
  taskId: orElse(idAsSent, ''),
  taskClass: number,
  taskStatus: number,
  /** 0: the machine stands still, 1: it runs */
  isStop: number,
  taskTag: text,
  taskDesc: text,

  machineNo: text,
  machineName: text,
  workProcedureId: alsoNamed(text, 'workProcedureID'),
  workProcedureName: text,
  factoryName: text,

  createName: text,
  reporterTime: alsoNamed(time, 'reportTime'),
  faultFiles: fileIds,
  /** The seconds from the report to the repair, or until now */
  faultDuration: number,
  /** The last worker who gave the task back, and when */
  cancelLog: record({ createName: text, operationTime: time }),

  mechanicStatus: tradeStatus,
  mechanicName: text,
  mechanicGrabTime: time,
  mechanicCompleteTime: time,
  mechanicDuration: number,
  mechanicRecord: text,
  mechanicFiles: fileIds,

  transferElectricTime: time,
  electricStatus: tradeStatus,
  electricName: text,
  electricGrabTime: time,
  electricCompleteTime: time,
  electricDuration: number,
  electricRecord: text,
  electricFiles: fileIds,

  /** Whether the machine runs again after an alarm. Only some lists tell it. */
  isRecovered: flag,
  completeTime: alsoNamed(time, 'finishTime'),
  recheckStatus: number,
  recheckTime: time,
  recheckName: text,
  /** Missing or empty until the reporter has rated the repair */
  evaluateStatus: number,
  evaluateRemark: text,
  evaluateFiles: fileIds,

  /** The name of the shift in which the task was reported, if the task is still open in a later shift. Added by the app. */
  earlierShift: text,
})
export type MaintenanceTask = Read<typeof readTask>

/** Reads a task. Some lists leave out `taskStatus`, which then follows from the trades. */
export const readMaintenanceTask: Reader<MaintenanceTask | undefined> = sent => {
  const task = readTask(sent)
  return task && { ...task, taskStatus: task.taskStatus ?? statusByTrades(task) }
}

/** The state of the whole task as the trades tell it. Undefined if the back end tells too little about them. */
export function statusByTrades(task: MaintenanceTask): number | undefined {
  const { mechanicStatus, electricStatus } = task
  if (isDoneByTrades(task)) return TaskStatus.done
  if (electricStatus === TradeStatus.inRepair) return TaskStatus.withElectrician
  if (mechanicStatus === TradeStatus.inRepair) return TaskStatus.withMechanic
  const isUnknown = electricStatus === undefined && (mechanicStatus === undefined || mechanicStatus === TradeStatus.handedOver)
  if (isUnknown) return statusByGrabs(task)
  return mechanicStatus ? TaskStatus.forElectrician : TaskStatus.waiting
}

/** The state of an open task if the trade that has it has no state: a task is in repair once it has a worker or a grab time. */
function statusByGrabs({ mechanicStatus, ...task }: MaintenanceTask) {
  if (task.electricName || task.electricGrabTime) return TaskStatus.withElectrician
  if (task.transferElectricTime) return TaskStatus.forElectrician
  const isGrabbed = mechanicStatus === undefined && (task.mechanicName || task.mechanicGrabTime)
  return isGrabbed ? TaskStatus.withMechanic : undefined
}

function isDoneByTrades({ mechanicStatus, electricStatus, ...task }: MaintenanceTask) {
  const states = [mechanicStatus, electricStatus]
  if (states.includes(TradeStatus.inRepair)) return false
  if (task.completeTime) return true
  if (states.includes(TradeStatus.open)) return false
  if (states.includes(TradeStatus.done)) return true
  return !states.includes(TradeStatus.handedOver) && endsWithCompletion(task)
}

/** Whether the last thing that happened to a task is that a trade completed its part, without calling the other trade. */
function endsWithCompletion(task: MaintenanceTask) {
  const latest = (...times: (string | undefined)[]) => times.map(time => time ?? '').sort().at(-1)!
  const completed = latest(task.mechanicCompleteTime, task.electricCompleteTime)
  return completed > (task.transferElectricTime ?? '') && completed >= latest(task.mechanicGrabTime, task.electricGrabTime)
}

/** The key of a task in several lists. Some back ends send the id as a number in one list and as a text in another. */
export const keyOf = ({ taskId }: Pick<MaintenanceTask, 'taskId'>) => String(taskId)

/** Whether the machine stands still. */
export const isStopped = ({ isStop }: MaintenanceTask) => isStop === 0

/** An alarm comes from the machine itself, a report from a person. */
export const TaskClass = { alarm: 0, report: 1 } as const

export const TaskStatus = { waiting: 0, withMechanic: 1, forElectrician: 2, withElectrician: 3, done: 9 } as const

/** The state of the mechanics' or the electricians' part of a task. */
export const TradeStatus = { open: 0, inRepair: 1, handedOver: 2, done: 9 } as const

export const RecheckStatus = { pending: 0, rejected: 1, passed: 9 } as const

/** The rating that a reporter gives to a repair that didn't fix the fault. */
export const FALSE_REPAIR = 9

import type { MaintenanceTask } from '../../../src/features/repair/model'
import { writeTime } from '../../clock'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import { workProcedureNameOf } from '../machines/processes'
import type { Person } from '../people/people'

export type Trade = 'mechanic' | 'electric'

/** The text that a repair worker wrote about a repair, and the ids of the photos. */
export interface Work { record: string, files: string }

/** The state of a repair task for one trade: mechanics or electricians. */
interface Side extends Partial<Work> {
  /** 0 waits for a worker, 1 in repair, 2 handed to the other trade, 9 done. */
  status: 0 | 1 | 2 | 9
  /** The time at which the task last began to wait for a worker of this trade. */
  called?: Date
  /** The worker who has the repair task now, or who had it last. */
  worker?: Person
  grabbed?: Date
  completed?: Date
  /** The work that this trade finished before the task went to the other trade and came back. */
  earlier?: readonly Part[]
}

/** The work that one repair worker finished on a task. */
interface Part extends Work {
  worker: Person
  completed: Date
}

/**
 * A repair task: one fault of one machine. `mechanic` and `electric` hold the state for each trade. They are
 * undefined until the trade is called.
 */
export interface Task {
  taskId: string
  machine: Machine
  /** The person who reported the fault. Undefined if the machine raised an alarm itself. */
  reporter?: Person
  reported: Date
  isStopped: boolean
  description: string
  files: string
  mechanic?: Side
  electric?: Side
  handedOver?: Date
  returned?: { by: Person, at: Date }
  done?: Date
  /**
   * The foreman's check of the repair. `result` is 0 while the task waits for it, 1 if the machine wasn't repaired, 9
   * if it was.
   */
  recheck?: { result: 0 | 1 | 9, by?: Person, at?: Date }
  /** The task with the repair that last failed the foreman's check, as it was then. */
  rejected?: Task
  rating?: { value: number, remark: string, files: string }
  /** The steps that the simulated people will take later. They are removed as soon as a user acts on the task. */
  future?: Step[]
}

interface Step { at: Date, take: () => void }

// The functions below change a task without checking the user's rights. Their callers have to do that.

export function grab(task: Task, trade: Trade, worker: Person, at: Date) {
  task[trade] = { status: 1, worker, grabbed: at, earlier: task[trade]?.earlier }
}

/** The work that one trade has finished on a task, oldest first. */
export function partsOf(side: Side | undefined): Part[] {
  const { worker, completed, record, files, earlier = [] } = side ?? {}
  return worker && completed && record !== undefined ? [...earlier, { worker, completed, record, files: files ?? '' }] : [...earlier]
}

export function finish(task: Task, trade: Trade, work: Work, at: Date) {
  Object.assign(task[trade]!, { status: 9, completed: at, ...work })
  task.done = at
  task.recheck = { result: 0 }
}

/** Reopens a finished task. The foreman's check is removed as well, since the new repair needs a check of its own. */
export function undoFinish(task: Task, trade: Trade) {
  const { worker, grabbed, earlier } = task[trade]!
  task[trade] = { status: 1, worker, grabbed, earlier }
  task.done = task.recheck = undefined
}

/** The trade that finished the repair. */
const finisherOf = ({ mechanic }: Task): Trade => mechanic?.status === 9 ? 'mechanic' : 'electric'

/** The worker who finished the repair. */
export const menderOf = (task: Task) => task[finisherOf(task)]!.worker!

/**
 * Reopens a finished task because the foreman found the machine still broken. It goes back to the worker who finished
 * it, and the earlier work stays readable. The reporter can rate the next repair, too.
 */
export function rejectRepair(task: Task, by: Person, at: Date) {
  const trade = finisherOf(task)
  const side = task[trade]!
  task.recheck = { result: 1, by, at }
  task.rejected = { ...task }
  task[trade] = { status: 1, worker: side.worker, grabbed: side.grabbed, earlier: partsOf(side) }
  task.done = task.rating = undefined
}

/** Hands a task to the electricians. `work` is the part that the mechanic has finished, if there is one. */
export function callElectricians(task: Task, at: Date, work?: Work) {
  Object.assign(task.mechanic!, { status: 2, ...(work && { completed: at, ...work }) })
  task.electric = { status: 0, called: at, earlier: partsOf(task.electric) }
  task.handedOver = at
}

export function callMechanics(task: Task, work: Work, at: Date) {
  Object.assign(task.electric!, { status: 2, completed: at, ...work })
  task.mechanic = { status: 0, called: at, earlier: partsOf(task.mechanic) }
}

export function giveBack(task: Task, trade: Trade, at: Date) {
  task.returned = { by: task[trade]!.worker!, at }
  Object.assign(task[trade]!, { status: 0, called: at })
}

/** Whether a person reported the task. Otherwise the machine raised an alarm. */
export const isReport = ({ reporter }: Task) => reporter !== undefined
export const isAlarm = ({ reporter }: Task) => reporter === undefined

export const isDone = ({ done }: Task) => done !== undefined

export const waitsForRecheck = ({ recheck }: Task) => recheck?.result === 0

/** The repairs of a task that failed the foreman's check, latest first. Each is the task as it was then. */
export const rejectedRepairsOf = ({ rejected }: Task): Task[] => rejected ? [rejected, ...rejectedRepairsOf(rejected)] : []

/** The repairs that the reporter rated as false. The foreman may have rejected them since. */
export const falseRepairsOf = (task: Task) => [task, ...rejectedRepairsOf(task)].filter(({ rating }) => rating?.value === 9)

/**
 * The status of a repair task: 0 waits for a repair worker, 1 a mechanic is at work, 2 waits for an electrician, 3 an
 * electrician is at work, 9 done.
 */
export function stateOf({ done, mechanic, electric }: Task) {
  if (done) return 9
  if (electric?.status === 1) return 3
  if (mechanic?.status === 1) return 1
  return electric?.status === 0 && mechanic ? 2 : 0
}

/** The texts that the workers of one trade wrote about a task. The names are added unless the shown worker wrote all of it. */
function recordsOf(side: Side | undefined) {
  const parts = partsOf(side)
  if (!parts.length) return undefined
  const isByOne = parts.length === 1 && parts[0]!.worker === side!.worker
  return isByOne ? parts[0]!.record : parts.map(({ worker, record }) => `${worker.name}：${record}`).join('\n')
}
/** The time at which a trade last finished a part of the task. Undefined while a worker of this trade is repairing. */
const completedAt = (side: Side | undefined) => side?.status === 1 ? undefined : partsOf(side).at(-1)?.completed
const filesOf = (side: Side | undefined) => partsOf(side).map(({ files }) => files).filter(Boolean).join() || undefined

const seconds = (from?: Date, to?: Date) => from && to && Math.floor((to.getTime() - from.getTime()) / 1000)

export function taskRow(task: Task, now: Date) {
  const { machine, reporter, mechanic, electric, returned, recheck, rating } = task
  const holderOf = (side?: Side) => side?.status ? side : undefined
  return {
    machineNo: machine.machineNo,
    machineName: machine.machineName,
    workProcedureName: workProcedureNameOf(machine.process),
    factoryName: machine.factory.factoryName,
    taskId: task.taskId,
    taskClass: reporter ? 1 : 0,
    taskStatus: stateOf(task),
    isStop: task.isStopped ? 0 : 1,
    taskTag: tagOf(task),
    taskDesc: task.description,
    createName: reporter?.name,
    reporterTime: writeTime(task.reported),
    faultFiles: task.files,
    faultDuration: seconds(task.reported, task.done ?? now),
    cancelLog: returned && { createName: returned.by.name, operationTime: writeTime(returned.at) },

    mechanicStatus: mechanic?.status,
    mechanicName: holderOf(mechanic)?.worker?.name,
    mechanicGrabTime: writeTime(holderOf(mechanic)?.grabbed),
    mechanicCompleteTime: writeTime(completedAt(mechanic)),
    mechanicDuration: seconds(mechanic?.grabbed, mechanic?.completed),
    mechanicRecord: recordsOf(mechanic),
    mechanicFiles: filesOf(mechanic),

    transferElectricTime: writeTime(task.handedOver),
    electricStatus: electric?.status,
    electricName: holderOf(electric)?.worker?.name,
    electricGrabTime: writeTime(holderOf(electric)?.grabbed),
    electricCompleteTime: writeTime(completedAt(electric)),
    electricDuration: seconds(electric?.grabbed, electric?.completed),
    electricRecord: recordsOf(electric),
    electricFiles: filesOf(electric),

    completeTime: writeTime(task.done),
    recheckStatus: recheck?.result,
    recheckTime: writeTime(recheck?.at),
    recheckName: recheck?.by?.name,
    evaluateStatus: rating?.value,
    evaluateRemark: rating?.remark,
    evaluateFiles: rating?.files,
  } satisfies MaintenanceTask
}

export const taskRows = (world: World, tasks: readonly Task[]) => tasks.map(task => taskRow(task, world.now()))

/** The rows of lists that are about the repair, not about the state of the task. They lack the state of the whole task. */
export const repairRows = (world: World, tasks: readonly Task[]) =>
  taskRows(world, tasks).map(row => ({ ...row, taskStatus: undefined }))

function tagOf({ mechanic, electric }: Task) {
  if (mechanic?.status === 0 && electric?.status === 2) return '机修再修'
  // `status` 0 means that a trade waits for a worker. If a worker is still stored, this worker has given the task
  // back.
  return [mechanic, electric].some(side => side?.status === 0 && side.worker) ? '退单' : ''
}

import type { MaintenanceTask } from '../../../src/features/repair/model'
import { writeTime } from '../../clock'
import type { World } from '../../world'
import { machineRow, type Machine } from '../machines/machines'
import type { Person } from '../people/people'

export type Trade = 'mechanic' | 'electric'

/** What a repairer has written and photographed. */
export interface Work { record: string, files: string }

/** A task from the side of one trade. */
interface Side extends Partial<Work> {
  /** 0 waits for somebody, 1 is in repair, 2 has gone to the other trade, 9 is done */
  status: 0 | 1 | 2 | 9
  /** Since when it has waited for somebody, or did so last. */
  called?: Date
  /** Who has it, or had it last. */
  worker?: Person
  grabbed?: Date
  completed?: Date
  /** What others of this trade did before the task went to the other trade and came back. */
  earlier?: readonly Part[]
}

/** The finished work of one repairer on a task. */
interface Part extends Work {
  worker: Person
  completed: Date
}

/** One fault of one machine, from the report to the reporter's verdict. A trade that was never called has no side. */
export interface Task {
  taskId: string
  machine: Machine
  /** None where the machine has called by itself. */
  reporter?: Person
  reported: Date
  stopped: boolean
  description: string
  files: string
  mechanic?: Side
  electric?: Side
  handedOver?: Date
  returned?: { by: Person, at: Date }
  done?: Date
  /** 0 waits for the foreman, 1 not repaired, 9 repaired */
  recheck?: { result: 0 | 1 | 9, by?: Person, at?: Date }
  rating?: { value: number, remark: string, files: string }
  /** What the people of the mill will do with it by themselves; gone as soon as a user takes a hand in it. */
  future?: Step[]
}

interface Step { at: Date, take: () => void }

// What happens to a task. Whether it may is asked before.

export function grab(task: Task, trade: Trade, worker: Person, at: Date) {
  task[trade] = { status: 1, worker, grabbed: at, earlier: task[trade]?.earlier }
}

/** The parts of a trade that are finished, the first one first. */
export function partsOf(side: Side | undefined): Part[] {
  const { worker, completed, record, files, earlier = [] } = side ?? {}
  return worker && completed && record !== undefined ? [...earlier, { worker, completed, record, files: files ?? '' }] : [...earlier]
}

export function finish(task: Task, trade: Trade, work: Work, at: Date) {
  Object.assign(task[trade]!, { status: 9, completed: at, ...work })
  task.done = at
  task.recheck = { result: 0 }
}

/** A recheck goes with it: the foreman looks again at what will be done. */
export function undoFinish(task: Task, trade: Trade) {
  const { worker, grabbed, earlier } = task[trade]!
  task[trade] = { status: 1, worker, grabbed, earlier }
  task.done = task.recheck = undefined
}

/** With the mechanic's own work where he has done his part. */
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

/** Told by a person, not by the machine. */
export const isReport = ({ reporter }: Task) => reporter !== undefined
export const isAlarm = ({ reporter }: Task) => reporter === undefined

export const isDone = ({ done }: Task) => done !== undefined

export const waitsForRecheck = ({ recheck }: Task) => recheck?.result === 0
export const hasFailedRecheck = ({ recheck }: Task) => recheck?.result === 1

/** 0 waits for a repairer, 1 a mechanic is at work, 2 waits for an electrician, 3 one is at work, 9 done */
export function stateOf({ done, mechanic, electric }: Task) {
  if (done) return 9
  if (electric?.status === 1) return 3
  if (mechanic?.status === 1) return 1
  return electric?.status === 0 && mechanic ? 2 : 0
}

/** The records of all who worked on a task; with their names if there are several. */
function recordsOf(side: Side | undefined) {
  const parts = partsOf(side)
  if (!parts.length) return undefined
  return parts.length === 1 ? parts[0]!.record : parts.map(({ worker, record }) => `${worker.name}：${record}`).join('\n')
}
const filesOf = (side: Side | undefined) => partsOf(side).map(({ files }) => files).filter(Boolean).join() || undefined

const seconds = (from?: Date, to?: Date) => from && to && Math.floor((to.getTime() - from.getTime()) / 1000)

/** The task as phones know it. */
export function taskRow(task: Task, now: Date) {
  const { machine, reporter, mechanic, electric, returned, recheck, rating } = task
  const holderOf = (side?: Side) => side?.status ? side : undefined
  return {
    ...machineRow(machine),
    taskId: task.taskId,
    taskClass: reporter ? 1 : 0,
    taskStatus: stateOf(task),
    isStop: task.stopped ? 0 : 1,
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
    mechanicCompleteTime: writeTime(partsOf(mechanic).at(-1)?.completed),
    mechanicDuration: seconds(mechanic?.grabbed, mechanic?.completed),
    mechanicRecord: recordsOf(mechanic),
    mechanicFiles: filesOf(mechanic),

    transferElectricTime: writeTime(task.handedOver),
    electricStatus: electric?.status,
    electricName: holderOf(electric)?.worker?.name,
    electricGrabTime: writeTime(holderOf(electric)?.grabbed),
    electricCompleteTime: writeTime(partsOf(electric).at(-1)?.completed),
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

function tagOf({ mechanic, electric }: Task) {
  if (mechanic?.status === 0 && electric?.status === 2) return '机修再修'
  // Who was called anew has had no worker yet.
  return [mechanic, electric].some(side => side?.status === 0 && side.worker) ? '退单' : ''
}

import { MINUTE, writeDay } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { factoriesFor, factoryAsked } from './people'
import { shiftAt } from './shifts'
import { alarms, isReport, reports, searched } from './taskLists'
import { tasksAt, tasksFor, workshopsIn } from './tasks/scope'
import { stateOf, taskRow, type Task } from './tasks/task'
import { share, workersOf } from './tasks/workers'

type Call = SignedInCall

const count = (tasks: readonly Task[], test: (task: Task) => unknown) => tasks.filter(test).length

const summary = (tasks: readonly Task[]) => ({
  totalNum: tasks.length,
  manualNum: count(tasks, isReport),
  abnormalNum: count(tasks, task => !isReport(task)),
  pendingGrabNum: count(tasks, task => stateOf(task) === 0),
  repairingNum: count(tasks, task => [1, 2, 3].includes(stateOf(task))),
  completedNum: count(tasks, task => task.done),
})

function groupBy<Key>(tasks: readonly Task[], keyOf: (task: Task) => Key) {
  const groups = new Map<Key, Task[]>()
  for (const task of tasks) {
    const key = keyOf(task)
    if (!groups.has(key)) groups.set(key, [])
    groups.get(key)!.push(task)
  }
  return [...groups]
}

const monthOf = ({ planStartTime = '' }: Call['query']) => ({ yearMonth: planStartTime.slice(0, 7) })

/** How often each fault has come up, or how often each machine had it. */
function faults({ world, query }: Call, tasks: readonly Task[]) {
  const byFault = query.groupType === '1'
  const wanted = tasks.filter(({ machine }) => !query.workProcedureId || machine.process.id === query.workProcedureId)
  return groupBy(wanted, task => byFault ? task.description : `${task.machine.machineId} ${task.description}`).map(([, same]) => {
    const rows = same.map(task => taskRow(task, world.now()))
    const { machineNo, machineName, workProcedureName, taskDesc } = rows[0]!
    return {
      taskDesc,
      count: rows.length,
      durationTime: rows.reduce((sum, row) => sum + row.faultDuration!, 0),
      ...(byFault ? { machineNoStr: [...new Set(rows.map(row => row.machineNo))].join('、') } : { machineNo, machineName, workProcedureName }),
    }
  }).sort((a, b) => b.count - a.count)
}

/** The whole mill's where a factory is named, else the user's own. */
function ofFactory(call: Call, own: (call: Call) => Task[]) {
  if (!call.query.factoryCode) return own(call)
  return searched(tasksAt(call.world, call.query, workshopsIn([factoryAsked(call)])), call.query.keyword)
}

/** Where a false repair is counted: small plants stand under one name. */
const kindOf = ({ machine: { process } }: Task) => ['WP_TailYarn', 'WP_TopRoller'].includes(process.id) ? 'other' : process.id

const falseRepairs = (call: Call) => tasksFor(call).filter(task => task.rating?.value === 9)

export default endpoints({
  'GET admin/mesMaintenanceTask/getRepairStat': ({ world, user, query }) =>
    summary(tasksAt(world, query, workshopsIn(factoriesFor(user)))),

  'GET admin/mesMaintenanceTask/getFactoryRepairStat': ({ world, user, query }) =>
    factoriesFor(user).map(factory =>
      ({ factoryCode: factory.factoryCode, factoryName: factory.factoryName, ...summary(tasksAt(world, query, workshopsIn([factory]))) })),

  'GET admin/mesMaintenanceTask/getMyTaskStatistics': call => {
    const tasks = tasksFor(call)
    const month = tasksFor({ ...call, query: monthOf(call.query) })
    return {
      toDayMyGrapTotal: workersOf(call.world, call.user, tasks).find(({ worker }) => worker === call.user)?.grabbed ?? 0,
      toDayTotal: tasks.length,
      toDayFinishRate: share(count(tasks, task => task.done), tasks.length),
      toDayRecheckTotal: count(month, task => task.recheck?.result === 0),
      toDayRecheckFailedTotal: count(month, task => task.recheck?.result === 1),
    }
  },

  'GET admin/mesMaintenanceTask/getGrabMyTaskFinished': call =>
    workersOf(call.world, call.user, tasksFor(call)).find(({ worker }) => worker === call.user)?.finished ?? 0,

  // In minutes, from the report to the end of the repair.
  'GET admin/mesMaintenanceTask/getToDayTaskDuration': call => {
    const done = tasksFor(call).filter(task => task.done)
    const minutes = done.reduce((sum, task) => sum + (task.done!.getTime() - task.reported.getTime()) / MINUTE, 0)
    return done.length ? Math.round(minutes / done.length) : null
  },

  'GET admin/mesMaintenanceTask/getTaskFinishedStat': call => {
    const tasks = tasksFor(call)
    const days = groupBy(tasks, task => writeDay(shiftAt(call.world, task.reported).start))
    return {
      monthTotal: tasks.length,
      repairTotal: count(tasks, isReport),
      alarmTotal: count(tasks, task => !isReport(task)),
      monthFinishedRate: share(count(tasks, task => task.done), tasks.length),
      todayFinishedVoList: days.map(([planStartTime, ofDay]) => ({
        planStartTime,
        todayTaskTotal: ofDay.length,
        todayTaskFinishedTotal: count(ofDay, task => task.done),
        todayFinishedRate: share(count(ofDay, task => task.done), ofDay.length),
      })),
    }
  },

  'GET admin/mesMaintenanceTask/getRepairTaskStat': call => faults(call, ofFactory(call, reports).filter(isReport)),
  'GET admin/mesMaintenanceTask/getAlarmTaskStat': call => faults(call, ofFactory(call, alarms).filter(task => !isReport(task))),

  'GET admin/mesMaintenanceTask/getFalseCompletionNum': call => {
    const tasks = falseRepairs(call)
    return {
      falseCompletionNum: tasks.length,
      workProcedureList: groupBy(tasks, kindOf)
        .map(([workProcedureId, ofProcess]) => ({ workProcedureId, taskCount: ofProcess.length })),
    }
  },

  'GET admin/mesMaintenanceTask/getFalseCompletionList': call =>
    falseRepairs(call).filter(task => !call.query.workProcedureId || kindOf(task) === call.query.workProcedureId)
      .map(task => taskRow(task, call.world.now())),
})

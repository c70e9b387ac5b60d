/*
 * Serves the requests about repair tasks: grabbing, finishing, handing over, rechecking and rating
 * them, and the lists, rankings and rates built from them. A changing handler first finds the task
 * through a helper that refuses unless the user may take that step, then drops the steps still
 * planned for simulated people, and then changes the shared task object in place. Each task can
 * have a side for mechanics and one for electricians, with its own worker and status: 0 is
 * waiting, 1 is in repair and 9 is finished. The reading handlers pick tasks by the user's scope
 * and the query, then count them or turn them into rows.
 */
import { HOUR, MINUTE } from '../clock'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { groupBy } from '../lists'
import { sum } from '../figures'
import { plateOf, type Machine } from '../world/machines/machines'
import { byDay, count, countByProcess, finishRate, ofProcess, share } from '../world/tasks/counts'
import { figures, ofEachMill } from '../world/tasks/millFigures'
import { isDemoAccount } from '../world/people/people'
import { repairAgain } from '../world/tasks/generateTasks'
import { requireText } from '../world/tasks/reports'
import { looksAfter, onDutyAt, searched, taskFor, tasksFor, tasksOfMills, tradeOf } from '../world/tasks/scope'
import {
  callElectricians,
  callMechanics,
  falseRepairsOf,
  finish,
  giveBack,
  grab,
  isAlarm,
  isDone,
  isReport,
  menderOf,
  partsOf,
  rejectedRepairsOf,
  rejectRepair,
  repairRows,
  stateOf,
  type Task,
  taskRow,
  taskRows,
  type Trade,
  undoFinish,
  waitsForRecheck,
} from '../world/tasks/task'
import { grabbersOf, rankBy, workersOf } from '../world/tasks/workers'

/**
 * Roles that may recheck finished repairs in `batchCheck`.
 */
const foremen = ['XSGDZ_USER', 'XSWXDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER', 'ELEFOREMAN_USER']

const nameOf = ({ machine }: Task) => `${machine.machineNo}号机台`

/** Removes the steps that the simulated people would still do on a repair task, since a user has taken over. */
function cancelSimulatedSteps(task: Task) {
  // Changes the task itself and returns the same object, so that calls can be nested. It must run
  // after the checks, or a refused request would still stop the simulated work.
  delete task.future
  return task
}

/** Finds a repair task that the user can grab. Otherwise refuses with the reason. */
function openTaskFor(call: SignedInCall, taskId: unknown): Task {
  const { user } = call
  const task = taskFor(call, taskId)
  const trade = tradeOf(user) ?? refuse('您不是维修人员，不能抢单')
  if (!looksAfter(user, task.machine)) refuse(`${nameOf(task)}不归您维修`)
  // A missing side means that the task has no work for this trade.
  const side = task[trade] ?? refuse(`${nameOf(task)}不需要您的工种维修`)
  // Any status but 0 means that somebody has taken this side, which is why a worker is expected to
  // be set here.
  if (side.status !== 0) refuse(side.worker === user ? '您已经抢过这一单' : `${nameOf(task)}已被${side.worker!.name}抢走`)
  return task
}

/**
 * The handler names the trade instead of deriving it from the user, so a worker can't use the
 * endpoint of the other trade: that side's worker would be someone else.
 */
function taskInRepair(call: SignedInCall, taskId: unknown, trade: Trade): Task {
  const task = taskFor(call, taskId)
  if (task[trade]?.worker !== call.user) refuse('这不是您的任务')
  if (task[trade].status !== 1) refuse('任务已不在维修中')
  return task
}

function recentlyFinishedTask(call: SignedInCall, taskId: unknown): Task {
  const { world, user } = call
  const task = taskFor(call, taskId)
  // Users without a trade are checked against the mechanic's side, where the next line refuses
  // them unless they are its worker.
  const side = task[tradeOf(user) ?? 'mechanic']
  if (side?.worker !== user) refuse('这不是您完成的任务')
  // A finished side can be back in repair, for instance after a failed recheck. The message then
  // names the person who rechecked it.
  if (side.status === 1) refuse(task.recheck?.by ? `${task.recheck.by.name}复核没有通过，任务已回到维修中` : '任务已在维修中')
  if (side.status !== 9) refuse('任务已转交，不能撤销')
  // Exactly one hour is still in time; one millisecond more is refused.
  if (world.now().getTime() - side.completed!.getTime() > HOUR) refuse('完成已超过1小时，不能撤销')
  if (task.rating) refuse('任务已经评价过，不能撤销')
  return task
}

function taskForRecheck(call: SignedInCall, taskId: unknown): Task {
  const { user } = call
  const task = taskFor(call, taskId)
  // Someone without a trade is refused here too, since looking up an undefined trade finds no
  // side.
  if (!looksAfter(user, task.machine) || !task[tradeOf(user)!]) refuse(`${nameOf(task)}不归您复核`)
  // Comes before the test for an unfinished repair, so a task whose recheck is settled gets this
  // message even if it isn't done.
  if (task.recheck && !waitsForRecheck(task)) refuse(`${nameOf(task)}已经复核过`)
  if (!task.done) refuse(`${nameOf(task)}还没有修好`)
  return task
}

/**
 * Electricians send their record and files under the same mechanic names, so both trades share
 * this reader. It refuses if either is missing, so call it before changing a task.
 */
const workOf = ({ mechanicRecord, mechanicFiles }: Record<string, unknown>) =>
  ({ record: requireText(mechanicRecord, '请填写维修记录'), files: requireText(mechanicFiles, '请上传图片或视频') })

/** Checks all chosen tasks before the first one is changed. If one is refused, every task stays as it was. */
const checkAll = (taskIds: unknown, take: (taskId: unknown) => Task): Task[] =>
  Array.isArray(taskIds) && taskIds.length ? taskIds.map(take) : refuse('请选择任务')

/**
 * Cuts a start time such as 2031-04-05 06:07:08 down to 2031-04.
 */
const monthOf = ({ planStartTime = '' }: SignedInCall['query']) => ({ yearMonth: planStartTime.slice(0, 7) })

/**
 * The numbers of the machines that some tasks of a list are about, as one text. If the list has several processes,
 * each number follows the name of its process, since the numbers repeat.
 */
function platesOf(tasks: readonly Task[], list: readonly Task[]) {
  // Looks at the whole list rather than at `tasks`, so that every row of one answer writes its
  // numbers in the same way.
  const isOfSeveral = new Set(list.map(({ machine }) => machine.process)).size > 1
  // Only plates that begin with a digit get the process name in front. This function hides the
  // outer `nameOf`, which takes a task instead of a machine.
  const nameOf = (machine: Machine) => isOfSeveral && /^\d/.test(plateOf(machine)) ? machine.process.name + plateOf(machine) : plateOf(machine)
  // The set keeps a machine with several tasks from being named more than once.
  return [...new Set(tasks.map(({ machine }) => machine))].map(nameOf).join('、')
}

/** Counts repair tasks by fault, or by machine and fault. The most frequent fault comes first. */
function countFaults({ world, query }: SignedInCall, tasks: readonly Task[]) {
  const byFault = query.groupType === '1'
  // Uses the machine's id, since machine numbers repeat between processes and would merge
  // different machines.
  const keyOf = ({ machine, description }: Task) => (byFault ? description : `${machine.machineId} ${description}`)
  const list = ofProcess(tasks, query.workProcedureId)
  return groupBy(list, keyOf)
    .map(([, same]) => {
      const rows = taskRows(world, same)
      // All rows of a group share the fault, and without grouping by fault also the machine, so
      // the first row can speak for the group.
      const { machineNo, machineName, taskDesc } = rows[0]!
      return {
        taskDesc,
        count: rows.length,
        durationTime: sum(rows, row => row.faultDuration!),
        ...(byFault
          ? { machineNoStr: platesOf(same, list) }
          : { machineNo, machineName }),
      }
    })
    .sort((a, b) => b.count - a.count)
}

/**
 * The tasks of the whole mill if the request names a factory or a process, as the pages for leaders do. Otherwise the
 * tasks of the user's workshop.
 */
const requestedTasks = (call: SignedInCall) =>
  searched(call.query.factoryCode || call.query.workProcedureId ? tasksOfMills(call) : tasksFor(call), call.query.keyword)

/** The repairs that the reporters found unmended. Repair workers see those of their workshop, leaders those of their whole mill. */
const falseRepairs = (call: SignedInCall) =>
  (tradeOf(call.user) ? tasksFor(call) : tasksOfMills(call)).flatMap(falseRepairsOf)

/**
 * The tasks that people reported. For the foreman of the roller workshop the list includes the alarms of machines,
 * since that foreman has no separate list of alarms.
 */
const reports = (call: SignedInCall) =>
  searched(tasksFor(call).filter(task => isReport(task) || call.user.post.roleCode === 'PKGDZ_USER'), call.query.keyword)
const alarms = (call: SignedInCall) => searched(tasksFor(call).filter(isAlarm), call.query.keyword)

/**
 * The state of a repair task for the user's trade; 0 means that it waits for a worker. Users without a trade get the
 * state of the whole task.
 */
function stateFor({ user }: SignedInCall, task: Task) {
  const trade = tradeOf(user)
  // The assertion needs a task that has a side for the user's trade. Both callers pass tasks from
  // `tasksFor`; keep to that when calling this elsewhere.
  return trade ? task[trade]!.status : stateOf(task)
}

function acceptList(call: SignedInCall) {
  const tasks = tasksFor(call)
  // Two pairs of these counts add up to the total: available and grabbed, and stopped and not
  // stopped. With 10 tasks of which 4 have status 0, the first pair is 4 and 6.
  return {
    taskAcceptStatistics: {
      total: tasks.length,
      availableTotal: count(tasks, task => stateFor(call, task) === 0),
      grabTotal: count(tasks, task => stateFor(call, task) !== 0),
      repairTotal: count(tasks, isReport),
      alarmTotal: count(tasks, isAlarm),
      isStopTotal: count(tasks, task => task.isStopped),
      unStopTotal: count(tasks, task => !task.isStopped),
    },
    taskList: taskRows(call.world, tasks),
  }
}

/**
 * Ranks the user and the colleagues by the repair tasks that they grabbed or finished. Workers who grabbed none are
 * listed only if they are on duty.
 */
function ranking(call: SignedInCall, figure: 'grabbed' | 'finished') {
  const { world, user, query } = call
  const tasks = tasksFor(call)
  const isOnDuty = onDutyAt(world, query)
  const workers = workersOf(world, user, tasks)
    .filter(({ worker, grabbed }) => grabbed || isOnDuty(worker))
    .sort((a, b) => b[figure] - a[figure])
  // Ranks are taken within the filtered list, so workers who were left out don't use up a place.
  const rankOf = rankBy(figure, workers)
  const trade = tradeOf(user) ?? 'mechanic'
  return {
    taskGrabUserRankVoList: workers.map(one => ({ userName: one.worker.name, grabTotal: one[figure], rankNo: rankOf(one) })),
    taskList: taskRows(
      call.world,
      tasks.filter(task => {
        // With parts, a task counts as grabbed even if its status is 0 at present. The finished
        // list needs both a finished task and parts of this trade, so work done by the other trade
        // alone stays out.
        const parts = partsOf(task[trade])
        return figure === 'grabbed' ? task[trade]?.status || parts.length : task.done && parts.length
      }),
    ),
  }
}

/**
 * The repair tasks that the user has grabbed, and the user's rank among the colleagues. A task that the user gave
 * back stays in the list until a colleague grabs it. The rows name a worker only if a colleague has taken over.
 */
function ownList(call: SignedInCall) {
  const { world, user } = call
  const trade = tradeOf(user) ?? refuse('您不是维修人员')
  const tasks = tasksFor(call)
  const workers = workersOf(world, user, tasks)
  // The figures below read this entry without a check, so `workersOf` has to include the user even
  // when nothing has been grabbed.
  const own = workers.find(({ worker }) => worker === user)!
  // The two rates differ in what they divide by. `totalFinishRate` sets the user's finished tasks
  // against all tasks in scope, for example 3 of 12. That divisor is the same for everyone, so
  // ranking by the number finished gives the rank for this rate as well.
  return {
    grabStatistics: {
      total: tasks.length,
      grabTotal: own.grabbed,
      grabRank: rankBy('grabbed', workers)(own),
      grapFinishTotal: own.finished,
      grabFinishRank: rankBy('finished', workers)(own),
      grabFinishRate: own.finishRate,
      grabFinishRateRank: rankBy('finishRate', workers)(own),
      totalFinishRate: share(own.finished, tasks.length),
      totalFinishRateRank: rankBy('finished', workers)(own),
    },
    taskList: taskRows(world, tasks.filter(task =>
      grabbersOf(task).includes(user) || (task.returned?.by === user && stateFor(call, task) === 0),
    )).map(({ mechanicName, electricName, ...row }) => {
      // Both names were taken out of the row above. Only the one for the user's own trade can
      // return, and only if it differs from the user's name.
      const worker = trade === 'mechanic' ? mechanicName : electricName
      return worker === user.name ? row : { ...row, [`${trade}Name`]: worker }
    }),
  }
}

/**
 * Applies each test in `figures` to the tasks and keeps its name as the key, so a figure added
 * there appears in both summaries.
 */
const summary = (tasks: readonly Task[]) =>
  Object.fromEntries(Object.entries(figures).map(([name, test]) => [name, count(tasks, test)]))

export default endpoints({
  'POST admin/mesMaintenanceTask/grab': call =>
    grab(cancelSimulatedSteps(openTaskFor(call, call.query.taskId)), tradeOf(call.user)!, call.user, call.world.now()),

  'POST admin/mesMaintenanceTask/batchGrap': call => {
    // `checkAll` has gone through the whole list before the loop begins, so a refusal can't leave
    // some tasks grabbed and others not.
    for (const task of checkAll(call.body, taskId => openTaskFor(call, taskId)))
      grab(cancelSimulatedSteps(task), tradeOf(call.user)!, call.user, call.world.now())
  },

  'POST admin/mesMaintenanceTask/complete': call => {
    // Both values are read before `finish` runs, so a missing record or picture is refused while
    // the task and its simulated steps are still untouched.
    const [task, work] = [taskInRepair(call, call.body.taskId, 'mechanic'), workOf(call.body)]
    finish(cancelSimulatedSteps(task), 'mechanic', work, call.world.now())
  },

  'POST admin/mesMaintenanceTask/electricComplete': call => {
    const [task, work] = [taskInRepair(call, call.body.taskId, 'electric'), workOf(call.body)]
    // With 1 the electrician's work is recorded and the task goes on to the mechanics; with 0 the
    // electrician's side is finished.
    if (chosen(call.body.completeStatus, 0, 1)) callMechanics(cancelSimulatedSteps(task), work, call.world.now())
    else finish(cancelSimulatedSteps(task), 'electric', work, call.world.now())
  },

  'POST admin/mesMaintenanceTask/transferToElectric': call => {
    const task = taskInRepair(call, call.body.taskId, 'mechanic')
    // With 1 the mechanic passes the task on without a record. With 0 the work done so far has to
    // be described, as for a finished repair.
    const work = chosen(call.body.transferStatus, 0, 1) ? undefined : workOf(call.body)
    callElectricians(cancelSimulatedSteps(task), call.world.now(), work)
  },

  'POST admin/mesMaintenanceTask/transferToMechanic': call =>
    giveBack(cancelSimulatedSteps(taskInRepair(call, call.query.taskId, 'mechanic')), 'mechanic', call.world.now()),

  'POST admin/mesMaintenanceTask/transferToOtherElectric': call =>
    giveBack(cancelSimulatedSteps(taskInRepair(call, call.query.taskId, 'electric')), 'electric', call.world.now()),

  'POST admin/mesMaintenanceTask/undoFinish': call => {
    for (const task of checkAll(call.body, taskId => recentlyFinishedTask(call, taskId)))
      undoFinish(cancelSimulatedSteps(task), tradeOf(call.user)!)
  },

  'POST admin/mesMaintenanceTask/batchCheck': call => {
    const { world, user, body } = call
    if (!foremen.includes(user.post.roleCode)) refuse('您没有复核权限')
    // 9 passes the repair and 1 rejects it. One result applies to all chosen tasks.
    const result = chosen(body.recheckStatus, 1, 9)
    for (const task of checkAll(body.taskIds, taskId => taskForRecheck(call, taskId))) {
      // Has to come before the new step is planned below, which it would otherwise delete again.
      cancelSimulatedSteps(task)
      if (result === 9) task.recheck = { result, by: user, at: world.now() }
      else {
        // Must run first, because the next line reads `task.rejected` to find out whose repair
        // failed.
        rejectRepair(task, user, world.now())
        // A simulated mender gets a planned step for the second repair. Demo accounts get none,
        // since their users act for themselves.
        if (!isDemoAccount(menderOf(task.rejected!))) task.future = [repairAgain(task, world.now())]
      }
    }
  },

  'POST admin/mesMaintenanceTask/evaluate': call => {
    const { user, body } = call
    const task = taskFor(call, body.taskId)
    if (task.reporter !== user) refuse('只能评价自己报修的任务')
    // Serves only the message below, which names whoever has the task in repair at the moment.
    const repairer = [task.mechanic, task.electric].find(side => side?.status === 1)?.worker
    if (!task.done) refuse(`任务还没有完成${repairer ? `，${repairer.name}正在维修` : ''}`)
    if (task.rating) refuse('任务已经评价过')
    // Only the value 9 needs a picture or video; the others may come without one.
    const value = chosen(body.evaluateStatus, 0, 1, 2, 3, 4, 9)
    if (value === 9 && !body.evaluateFiles) refuse('请上传图片或视频')
    // A rating also ends the chance to undo the repair, because `recentlyFinishedTask` refuses
    // rated tasks.
    cancelSimulatedSteps(task).rating = { value, remark: body.evaluateRemark ?? '', files: body.evaluateFiles ?? '' }
  },

  'GET admin/mesMaintenanceTask/getMyTaskStatistics': call => {
    const tasks = tasksFor(call)
    // Replaces the whole query by the month alone, so the day, shift or other filters of the
    // request don't narrow these tasks. Both recheck totals below cover this month, although their
    // names begin with `toDay`.
    const month = tasksFor({ ...call, query: monthOf(call.query) })
    return {
      toDayMyGrapTotal: workersOf(call.world, call.user, tasks).find(({ worker }) => worker === call.user)?.grabbed ?? 0,
      toDayTotal: tasks.length,
      toDayFinishRate: finishRate(tasks),
      toDayRecheckTotal: count(month, waitsForRecheck),
      toDayRecheckFailedTotal: month.flatMap(rejectedRepairsOf).length,
    }
  },

  'GET admin/mesMaintenanceTask/getGrabMyTaskFinished': call =>
    workersOf(call.world, call.user, tasksFor(call)).find(({ worker }) => worker === call.user)?.finished ?? 0,

  // Average number of minutes from the report of a fault to the end of its repair.
  'GET admin/mesMaintenanceTask/getToDayTaskDuration': call => {
    const done = tasksFor(call).filter(isDone)
    const minutes = sum(done, task => (task.done!.getTime() - task.reported.getTime()) / MINUTE)
    // Null instead of a number when nothing is finished, which also avoids dividing by zero.
    // Repairs of 30 and 45 minutes average 37.5 and give 38.
    return done.length ? Math.round(minutes / done.length) : null
  },

  'GET admin/mesMaintenanceTask/getTaskFinishedStat': call => {
    const tasks = tasksFor(call)
    return {
      monthTotal: tasks.length,
      repairTotal: count(tasks, isReport),
      alarmTotal: count(tasks, isAlarm),
      monthFinishedRate: finishRate(tasks),
      todayFinishedVoList: byDay(call.world, tasks).map(([planStartTime, ofDay]) => ({
        planStartTime,
        todayTaskTotal: ofDay.length,
        todayTaskFinishedTotal: count(ofDay, isDone),
        todayFinishedRate: finishRate(ofDay),
      })),
    }
  },

  'GET admin/mesMaintenanceTask/getRepairTaskStat': call => countFaults(call, requestedTasks(call).filter(isReport)),
  'GET admin/mesMaintenanceTask/getAlarmTaskStat': call => countFaults(call, requestedTasks(call).filter(isAlarm)),

  'GET admin/mesMaintenanceTask/getFalseCompletionNum': call => {
    // These are the entries that `falseRepairsOf` yields for each task, so a task adds as many to
    // the number as it has such repairs.
    const tasks = falseRepairs(call)
    return {
      falseCompletionNum: tasks.length,
      workProcedureList: countByProcess(tasks),
    }
  },

  'GET admin/mesMaintenanceTask/getFalseCompletionList': call =>
    taskRows(call.world, ofProcess(falseRepairs(call), call.query.workProcedureId)),

  'GET admin/mesMaintenanceTask/getTaskAcceptList': acceptList,
  'GET admin/mesMaintenanceTask/getTaskAcceptTotalList': acceptList,

  'GET admin/mesMaintenanceTask/getRepairTaskList': call => taskRows(call.world, reports(call)),
  'GET admin/mesMaintenanceTask/getRepairTask': call =>
    (call.user.post.roleCode === 'PKGDZ_USER' ? repairRows : taskRows)(call.world, reports(call)),
  'GET admin/mesMaintenanceTask/getAlarmTaskList': call => taskRows(call.world, alarms(call)),
  'GET admin/mesMaintenanceTask/getAlarmTask': call => taskRows(call.world, alarms(call)),

  'GET admin/mesMaintenanceTask/getIsGrabList': call => ranking(call, 'grabbed'),
  'GET admin/mesMaintenanceTask/getIsGrabCompleFinishedRank': call => ranking(call, 'finished'),

  'GET admin/mesMaintenanceTask/getDayMyTaskList': ownList,
  'GET admin/mesMaintenanceTask/getMonthMyTaskList': ownList,

  'GET admin/mesMaintenanceTask/getShiftCompleTaskRate': call => {
    const { world, user } = call
    const tasks = tasksFor(call)
    const finished = tasks.filter(isDone)
    const workers = workersOf(world, user, tasks)
    const own = workers.find(({ worker }) => worker === user)
    // Stays undefined if the user isn't among the workers. The same rank is sent twice below,
    // while `totalFinishRate` is the rate of all tasks in scope and not the user's own.
    const rank = own && rankBy('finished', workers)(own)
    return {
      shiftCompleTaskStatisticsVo: {
        total: tasks.length,
        todayFinishTotal: finished.length,
        todayFinishRank: rank,
        totalFinishRate: finishRate(tasks),
        totalFinishRateRank: rank,
      },
      taskList: taskRows(call.world, finished),
      allTaskList: taskRows(call.world, tasks),
    }
  },

  'GET admin/mesMaintenanceTask/{taskId}': call => {
    const { taskId } = call.params
    // This path also fits any single word, so a list name without a handler of its own can end up
    // here. Such an id contains something other than digits and is noted in `faults` before the
    // lookup goes ahead.
    if (/\D/.test(taskId)) call.world.faults.push(`${taskId} is neither a task nor a list`)
    return taskRow(taskFor(call, taskId), call.world.now())
  },

  'GET admin/mesMaintenanceTask/getRepairStat': call => summary(tasksOfMills(call)),

  'GET admin/mesMaintenanceTask/getFactoryRepairStat': call => ofEachMill(call, summary),
})

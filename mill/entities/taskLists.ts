/*
 * Serves the lists of repair tasks that people work from, with the totals and ranks shown above
 * them. The query is turned into a set of tasks, and figures and rows are then taken from that
 * same set, so they match. What counts as waiting or grabbed depends on the trade of the user,
 * because a task can have a side for mechanics and one for electricians. Reports of the user's own
 * are gathered another way, by shift number.
 */
import { writeDay } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../page'
import { factoriesFor } from './people'
import { recentShifts, shiftsOfMonth } from './shifts'
import { count, finishRate, share } from './tasks/counts'
import { onDutyAt, searched, taskFor, tasksFor, tradeOf, workshopsIn } from './tasks/scope'
import { tasksOf } from './tasks/store'
import { isAlarm, isDone, isReport, stateOf, taskRow, taskRows, type Task } from './tasks/task'
import { rankBy, workersOf } from './tasks/workers'

type Call = SignedInCall

const reports = (call: Call) => searched(tasksFor(call).filter(isReport), call.query.keyword)
const alarms = (call: Call) => searched(tasksFor(call).filter(isAlarm), call.query.keyword)

/** 0 waits for the user's trade; whoever has none sees the whole task. */
function stateFor({ user }: Call, task: Task) {
  // Relies on the tasks of a tradesman having a side for his trade; a task without one would fail
  // here.
  const trade = tradeOf(user)
  return trade ? task[trade]!.status : stateOf(task)
}

/**
 * Available and grabbed add up to the total, and so do stopped and not stopped.
 */
function acceptList(call: Call) {
  const tasks = tasksFor(call)
  return {
    taskAcceptStatistics: {
      total: tasks.length,
      availableTotal: count(tasks, task => stateFor(call, task) === 0),
      grabTotal: count(tasks, task => stateFor(call, task) !== 0),
      repairTotal: count(tasks, isReport),
      alarmTotal: count(tasks, isAlarm),
      isStopTotal: count(tasks, task => task.stopped),
      unStopTotal: count(tasks, task => !task.stopped),
    },
    taskList: taskRows(call.world, tasks),
  }
}

/** Who has grabbed or mended most; of those who haven't, only the ones on duty count. */
function ranking(call: Call, figure: 'grabbed' | 'finished') {
  const { world, user, query } = call
  const tasks = tasksFor(call)
  // Duty is judged for the time that the query asks for, not for the present moment.
  const isOnDuty = onDutyAt(world, query)
  const workers = workersOf(world, user, tasks)
    .filter(({ worker, grabbed }) => grabbed || isOnDuty(worker))
    .sort((a, b) => b[figure] - a[figure])
  // Ranks are worked out after the filter, so people who are left out take no place.
  const rankOf = rankBy(figure, workers)
  // A user without a trade is shown the tasks of the mechanics under the ranking.
  const trade = tradeOf(user) ?? 'mechanic'
  return {
    taskGrabUserRankVoList: workers.map(one => ({ userName: one.worker.name, grabTotal: one[figure], rankNo: rankOf(one) })),
    taskList: taskRows(
      call.world,
      tasks.filter(task => task[trade]?.status && (figure === 'grabbed' || (task.done && task[trade].completed))),
    ),
  }
}

/** What the user has grabbed and not given back, and how he stands among his mates. */
function ownList(call: Call) {
  const { world, user } = call
  // Refused early, as the sides read further down need a trade.
  const trade = tradeOf(user) ?? refuse('您不是维修人员')
  const tasks = tasksFor(call)
  const workers = workersOf(world, user, tasks)
  // Takes for granted that the user is among the workers; the rate of a shift below allows for his
  // absence.
  const own = workers.find(({ worker }) => worker === user)!
  // Two rates are told apart: with 10 tasks, 4 grabbed and 3 finished, the total rate is the share
  // of 3 in 10, whatever was grabbed. Its rank can go by the number finished, because the 10 is
  // the same for everybody.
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
    taskList: taskRows(call.world, tasks.filter(task => task[trade]!.worker === user && task[trade]!.status !== 0)),
  }
}

/** What the user has reported lately, or in a month of the calendar, into which the last night's shift reaches. */
function ownReports({ world, user, query: { yearMonth } }: Call) {
  // Without a month the last 30 shifts are searched.
  const shifts = yearMonth ? shiftsOfMonth(yearMonth) : recentShifts(world, 30).map(shift => shift.number)
  // The shift before the first of the month is added because it can run past midnight into the
  // 1st. What was reported in it before midnight is dropped again by the date.
  return tasksOf(world, yearMonth ? [shifts[0]! - 1, ...shifts] : shifts, workshopsIn(factoriesFor(user)))
    .filter(task => task.reporter === user && (!yearMonth || writeDay(task.reported).startsWith(yearMonth)))
}

export default endpoints({
  'GET admin/mesMaintenanceTask/getTaskAcceptList': acceptList,
  'GET admin/mesMaintenanceTask/getTaskAcceptTotalList': acceptList,

  'GET admin/mesMaintenanceTask/getRepairTaskList': call => taskRows(call.world, reports(call)),
  'GET admin/mesMaintenanceTask/getRepairTask': call => taskRows(call.world, reports(call)),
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
    // A user who is not among the workers gets no rank, but still the figures and lists.
    const own = workers.find(({ worker }) => worker === user)
    // Serves for the number and the rate alike, as both have the same total below them.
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
    // This route also takes in paths that nobody has defined. A name with anything but digits is
    // noted as a fault, yet looked up all the same.
    if (/\D/.test(taskId)) call.world.faults.push(`${taskId} is neither a task nor a list`)
    return taskRow(taskFor(call, taskId), call.world.now())
  },

  'GET admin/mesMaintenanceTask/page': call => pageOf(ownReports(call), call.query, task => taskRow(task, call.world.now())),
})

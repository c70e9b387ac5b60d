/*
 * Works out repair statistics from lists of tasks: personal totals, repair times, daily rates,
 * recurring faults and completions rated as false. The query decides which tasks come in; the
 * figures are then counted afresh for each request, and nothing is stored. Where a breakdown has a
 * list behind it, both start from the same selection so that they agree.
 */
import { MINUTE } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { plateOf } from './machines'
import { byDay, count, countByProcess, finishRate, groupBy, ofProcess } from './tasks/counts'
import { searched, tasksFor, tasksOfMills } from './tasks/scope'
import { hasFailedRecheck, isAlarm, isDone, isReport, taskRows, waitsForRecheck, type Task } from './tasks/task'
import { workersOf } from './tasks/workers'

type Call = SignedInCall

/**
 * Cuts a day down to its month. It replaces the whole query, so other filters of the request don't
 * reach the monthly figures.
 */
const monthOf = ({ planStartTime = '' }: Call['query']) => ({ yearMonth: planStartTime.slice(0, 7) })

/** How often each fault has come up, or how often each machine had it. */
function faults({ world, query }: Call, tasks: readonly Task[]) {
  // Compared as text, since it comes from the query. With '1' the same fault on three machines is
  // one row naming their plates, otherwise it is three rows.
  const byFault = query.groupType === '1'
  const keyOf = ({ machine, description }: Task) => (byFault ? description : `${machine.machineId} ${description}`)
  return groupBy(ofProcess(tasks, query.workProcedureId), keyOf)
    .map(([, same]) => {
      const rows = taskRows(world, same)
      // A group has at least one task, and what is read from the first row is shared by the group
      // as far as the row shows it.
      const { machineNo, machineName, workProcedureName, taskDesc } = rows[0]!
      return {
        taskDesc,
        count: rows.length,
        durationTime: rows.reduce((sum, row) => sum + row.faultDuration!, 0),
        ...(byFault
          ? { machineNoStr: [...new Set(same.map(({ machine }) => plateOf(machine)))].join('、') }
          : { machineNo, machineName, workProcedureName }),
      }
    })
    .sort((a, b) => b.count - a.count)
}

/** The user's own, but the whole mill's where he comes from the lists of a leader and names a factory or process. */
const wantedBy = (call: Call) =>
  searched(call.query.factoryCode || call.query.workProcedureId ? tasksOfMills(call) : tasksFor(call), call.query.keyword)

/**
 * Goes by the rating 9, which the reporter of a task gives.
 */
const falseRepairs = (call: Call) => tasksFor(call).filter(task => task.rating?.value === 9)

export default endpoints({
  'GET admin/mesMaintenanceTask/getMyTaskStatistics': call => {
    const tasks = tasksFor(call)
    // The recheck figures cover the month although their names speak of the day, because a recheck
    // may still be due days after the repair.
    const month = tasksFor({ ...call, query: monthOf(call.query) })
    return {
      toDayMyGrapTotal: workersOf(call.world, call.user, tasks).find(({ worker }) => worker === call.user)?.grabbed ?? 0,
      toDayTotal: tasks.length,
      toDayFinishRate: finishRate(tasks),
      toDayRecheckTotal: count(month, waitsForRecheck),
      toDayRecheckFailedTotal: count(month, hasFailedRecheck),
    }
  },

  'GET admin/mesMaintenanceTask/getGrabMyTaskFinished': call =>
    workersOf(call.world, call.user, tasksFor(call)).find(({ worker }) => worker === call.user)?.finished ?? 0,

  // In minutes, from the report to the end of the repair.
  'GET admin/mesMaintenanceTask/getToDayTaskDuration': call => {
    const done = tasksFor(call).filter(isDone)
    // The filter above makes sure that an end is set. Repairs of 20 and 45 minutes average 32.5,
    // which is rounded to 33.
    const minutes = done.reduce((sum, task) => sum + (task.done!.getTime() - task.reported.getTime()) / MINUTE, 0)
    // Without a finished task there is no average: null avoids dividing by zero and can't be taken
    // for a repair of no time.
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

  'GET admin/mesMaintenanceTask/getRepairTaskStat': call => faults(call, wantedBy(call).filter(isReport)),
  'GET admin/mesMaintenanceTask/getAlarmTaskStat': call => faults(call, wantedBy(call).filter(isAlarm)),

  'GET admin/mesMaintenanceTask/getFalseCompletionNum': call => {
    // The processes are counted over the whole selection; only the list behind them is narrowed to
    // one process.
    const tasks = falseRepairs(call)
    return {
      falseCompletionNum: tasks.length,
      workProcedureList: countByProcess(tasks),
    }
  },

  'GET admin/mesMaintenanceTask/getFalseCompletionList': call =>
    taskRows(call.world, ofProcess(falseRepairs(call), call.query.workProcedureId)),
})

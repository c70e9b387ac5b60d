/*
 * Shows how much of the work of a day or month is mended, split into reports and alarms. Both
 * routes share one summary and differ in the lists they pass in: the day lists finished tasks, the
 * month gives a row per day.
 */
import { endpoints, type SignedInCall } from '../endpoints'
import { byDay, count, countByProcess, finishRate, ofProcess } from './tasks/counts'
import { tasksOfMills } from './tasks/scope'
import { isAlarm, isDone, isReport, taskRows, type Task } from './tasks/task'

type Call = SignedInCall

/** How much has been mended of what a day or month has brought. */
function finished(call: Call, list: (tasks: Task[]) => unknown[]) {
  // Kept apart from the chosen process, so that the counts per process stay complete when one is
  // picked.
  const ofAll = tasksOfMills(call)
  const tasks = ofProcess(ofAll, call.query.workProcedureId)
  // Unfinished tasks stay in, as the monthly rows need them for totals and rates.
  const [reports, alarms] = [tasks.filter(isReport), tasks.filter(isAlarm)]
  return {
    totalNum: tasks.length,
    manualNum: count(reports, isDone),
    abnormalNum: count(alarms, isDone),
    finishedRate: finishRate(tasks),
    workProcedureList: countByProcess(ofAll.filter(isDone)),
    manualTaskList: list(reports),
    abnormalTaskList: list(alarms),
  }
}

export default endpoints({
  'GET admin/mesMaintenanceTask/getDayRepairFinishedCount': call =>
    finished(call, tasks => taskRows(call.world, tasks.filter(isDone))),

  'GET admin/mesMaintenanceTask/getMonthRepairFinishedCount': call =>
    finished(call, tasks => byDay(call.world, tasks).map(([day, ofDay]) =>
      ({ day, totalNum: ofDay.length, finishedTotal: count(ofDay, isDone), finishedRate: finishRate(ofDay) }))),
})

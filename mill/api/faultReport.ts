/*
 * Serves the reporting of machine faults: the choice of process and machine, the report itself and
 * the list of the user's own reports. Both machine lists share one lookup and differ only in
 * whether the path names a factory. A new report goes to createReport, while the list reads tasks
 * by shift, so it first settles which shifts to search and then filters the tasks found.
 */
import { writeDay } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { pageOf } from '../lists'
import { machineRow, machines } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { factoriesFor, requestedFactory } from '../world/people/people'
import { recentShifts, shiftsOfMonth } from '../world/shifts/shifts'
import { createReport } from '../world/tasks/reports'
import { workshopsIn } from '../world/tasks/scope'
import { tasksOf } from '../world/tasks/store'
import { taskRow } from '../world/tasks/task'

const machinesOfProcess = ({ world, user }: SignedInCall, factoryCode: string | undefined, processId: string) => {
  const factory = requestedFactory({ user, query: { factoryCode } })
  return machines(world).filter(machine => machine.factory === factory && machine.process.id === processId).map(machineRow)
}

/**
 * The user's own fault reports of the last 30 days, or of the requested month. The last night shift before this month
 * is searched as well, since it ends in the month.
 */
function ownReports({ world, user, query: { yearMonth } }: SignedInCall) {
  const shifts = yearMonth ? shiftsOfMonth(yearMonth) : recentShifts(world, 30).map(shift => shift.number)
  // shifts[0] - 1 is the shift before the month: if the month starts with shift 61, shift 60 is
  // searched too. The day test then drops the tasks of that shift that were reported before the
  // month began.
  return tasksOf(world, yearMonth ? [shifts[0]! - 1, ...shifts] : shifts, workshopsIn(factoriesFor(user)))
    .filter(task => task.reporter === user && (!yearMonth || writeDay(task.reported).startsWith(yearMonth)))
}

export default endpoints({
  'GET mesmultidata/AppWorkProcedures/list': () => processes.map(({ id, name }) => ({ id, remark: `${name}工序` })),

  'GET mesmultidata/AppMachines/wProcedureMachinelist/{process}': call => machinesOfProcess(call, undefined, call.params.process),

  'GET mesmultidata/AppMachines/getFactoryAndWprocedureMachineList/{factory}/{process}': call =>
    machinesOfProcess(call, call.params.factory, call.params.process),

  'POST admin/sysRepairReport': call => void createReport(call),

  'GET admin/mesMaintenanceTask/page': call => pageOf(ownReports(call), call.query, task => taskRow(task, call.world.now())),
})

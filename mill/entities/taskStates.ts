/*
 * Gives leaders the figures of their mills' repair tasks and the lists behind them, for the mills
 * together or one by one. One table of tests drives both, so a figure and its list follow the same
 * rule.
 */
import { chosen, endpoints, type SignedInCall } from '../endpoints'
import { factoriesFor } from './people'
import { count, countByProcess, ofProcess } from './tasks/counts'
import { searched, tasksOfMills } from './tasks/scope'
import { isAlarm, isReport, stateOf, taskRows, type Task } from './tasks/task'

type Call = SignedInCall

/** The figures of a leader's card. The list behind one is asked for by its place here, from 1 on. */
const figures = {
  // The order of the entries is part of the interface: 4 asks for pendingGrabNum. An entry put in
  // between would shift the numbers after it.
  totalNum: () => true,
  manualNum: isReport,
  abnormalNum: isAlarm,
  pendingGrabNum: task => stateOf(task) === 0,
  repairingNum: task => [1, 2, 3].includes(stateOf(task)),
  completedNum: task => stateOf(task) === 9,
} satisfies Record<string, (task: Task) => boolean>

const summary = (tasks: readonly Task[]) =>
  Object.fromEntries(Object.entries(figures).map(([name, test]) => [name, count(tasks, test)]))

/** The lists are those of the chosen process, the processes are counted whichever is chosen. */
function lists({ world, query }: Call, tasks: readonly Task[]) {
  // The query holds text, hence the conversion; places count from 1, the array from 0.
  const place = chosen(Number(query.queryType), 1, 2, 3, 4, 5, 6)
  const wanted = searched(tasks, query.keyword).filter(Object.values(figures)[place - 1]!)
  // Narrowed only after the keyword and the figure, since the counts per process need the list
  // before this step.
  const listed = ofProcess(wanted, query.workProcedureId)
  const rows = (test: (task: Task) => boolean) => taskRows(world, listed.filter(test))
  const [manualTaskList, abnormalTaskList] = [rows(figures.manualNum), rows(figures.abnormalNum)]
  return {
    totalNum: listed.length,
    manualNum: manualTaskList.length,
    abnormalNum: abnormalTaskList.length,
    workProcedureList: countByProcess(wanted),
    manualTaskList,
    abnormalTaskList,
  }
}

/**
 * The reply is worked out anew from the tasks of one mill at a time, so a mill without tasks still
 * has its entry.
 */
const ofEachMill = <Reply>(call: Call, tell: (tasks: Task[]) => Reply) =>
  factoriesFor(call.user).map(factory =>
    ({ factoryCode: factory.factoryCode, factoryName: factory.factoryName, ...tell(tasksOfMills(call, [factory])) }))

export default endpoints({
  'GET admin/mesMaintenanceTask/getRepairStat': call => summary(tasksOfMills(call)),
  'GET admin/mesMaintenanceTask/getRepairStatDetail': call => lists(call, tasksOfMills(call)),

  'GET admin/mesMaintenanceTask/getFactoryRepairStat': call => ofEachMill(call, summary),
  'GET admin/mesMaintenanceTask/getFactoryRepairStatDetail': call => ofEachMill(call, tasks => lists(call, tasks)),
})

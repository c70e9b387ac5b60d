import { crews, electricians } from '../data/crews'
import { type Post, posts } from '../data/posts'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { groupBy } from '../lists'
import { begunMonths } from '../world/output/work'
import { avatarOf, employee, factoriesFor, people, type Person, requestedFactories, teamOf, worksFor } from '../world/people/people'
import { shiftsOfMonth } from '../world/shifts/shifts'
import { byDay, count, countByProcess, finishRate, ofProcess } from '../world/tasks/counts'
import { figures, ofEachMill } from '../world/tasks/millFigures'
import { onDutyAt, searched, tasksFor, tasksOfMills, tradeOf, workshopsIn } from '../world/tasks/scope'
import { countTasks } from '../world/tasks/store'
import { isAlarm, isDone, isReport, menderOf, rejectedRepairsOf, repairRows, type Task, taskRows, waitsForRecheck } from '../world/tasks/task'
import { finishersOf, grabbersOf, ranked } from '../world/tasks/workers'

/**
 * Counts the repair tasks of a day or a month, and how many of them are finished. Foremen get only the tasks for
 * their own trade.
 */
function finishedSummary(call: SignedInCall, list: (tasks: Task[]) => unknown[]) {
  const trade = tradeOf(call.user)
  const ofAll = tasksOfMills(call).filter(task => !trade || task[trade])
  const tasks = ofProcess(ofAll, call.query.workProcedureId)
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

/**
 * The posts of each team of repair workers, keyed by the name of the team's first post. Foremen are included, since
 * they repair machines as well.
 */
const repairers = new Map([...crews.map(crew => crew.mechanics), electricians].map(roles => {
  const team = roles.flatMap(role => posts.filter(post => post.roleCode === role))
  return [team[0]!.name, team]
}))

const repairPosts = [...repairers.values()].flat()
const operatorPosts = posts.filter(post =>
  !post.leads && !repairPosts.includes(post) && crews.some(crew => crew.department === post.department))
const otherPosts = '其他'

/**
 * Returns a function that tells whether a post has the requested name. It is the name of a post, of a role or of a
 * team of repair workers, or 其他 for all others.
 */
function createPostTest(name = ''): (post: Post) => boolean {
  if (name === otherPosts) return post => !repairPosts.includes(post) && !operatorPosts.includes(post)
  const chosenPosts = repairers.get(name) ?? operatorPosts.filter(post => [post.name, post.roleName].includes(name))
  return chosenPosts.length ? post => chosenPosts.includes(post) : refuse('没有这个岗位')
}

/**
 * Functions that return the people whose rank a repair task improves. Keyed by a word in the path: none for the
 * reporter, "Grab" for the workers who grabbed the task, "Complete" for those who finished it.
 */
const countsFor: Record<string, (task: Task) => Person[]> = {
  '': ({ reporter }) => reporter ? [reporter] : [],
  Grab: grabbersOf,
  Complete: finishersOf,
}

/** Ranks the people with the requested post by their number of repair tasks. People on duty are listed even without a task. */
function ranking(call: SignedInCall, countedFor: (task: Task) => Person[]) {
  const { world, query } = call
  const hasRequestedPost = createPostTest(query.postName)
  const totals = new Map<Person, number>()
  for (const person of tasksOfMills(call).flatMap(countedFor)) totals.set(person, (totals.get(person) ?? 0) + 1)

  const mills = requestedFactories(call)
  const isOnDuty = onDutyAt(world, query)
  const isExpected = (person: Person) =>
    query.postName !== otherPosts && isOnDuty(person) && mills.some(mill => worksFor(person, mill))
  return ranked(people(world)
    .filter(person => hasRequestedPost(person.post) && (totals.has(person) || isExpected(person)))
    .map(person => [person, totals.get(person) ?? 0]))
}

function tasksBehind(call: SignedInCall, countedFor: (task: Task) => Person[]) {
  const person = employee(call.world, call.query.jobNumber ?? '')
  return taskRows(call.world, tasksOfMills(call).filter(task => countedFor(task).includes(person)))
}

/**
 * The endpoints of all rankings, and of the tasks behind each row of a ranking. In a path, "Month" stands for a whole
 * month instead of a shift, and "Factory" for all mills of a park instead of one.
 */
const rankings = ['', 'Factory', 'Month', 'MonthFactory'].flatMap(scope => Object.entries(countsFor).flatMap(([kind, countedFor]) => {
  const route = `GET admin/mesMaintenanceTask/get${scope}RepairStat${kind}Rank` as const
  return endpoints({
    [route]: (call: SignedInCall) => ranking(call, countedFor),
    [`${route}Detail` as const]: (call: SignedInCall) => tasksBehind(call, countedFor),
  })
}))

const failedRepairs = (call: SignedInCall) => tasksFor(call).flatMap(rejectedRepairsOf)

function tasksOfOne(call: SignedInCall, countsFor: (task: Task) => Person[]) {
  const { world, user, query } = call
  const person = teamOf(world, user).find(({ workCode }) => workCode === query.jobNumber) ?? refuse('您不能查看该员工的维修单')
  return tasksFor(call).filter(task => countsFor(task).includes(person))
}

/**
 * The repair tasks behind one of a leader's figures; `queryType` is the number of the figure. The lists hold only the
 * tasks of the requested process, while `workProcedureList` counts the tasks of every process.
 */
function lists({ world, query }: SignedInCall, tasks: readonly Task[]) {
  const place = chosen(Number(query.queryType), 1, 2, 3, 4, 5, 6)
  const wanted = searched(tasks, query.keyword).filter(Object.values(figures)[place - 1]!)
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

export default [...rankings, ...endpoints({
  'GET admin/mesMaintenanceTask/getDayRepairFinishedCount': call =>
    finishedSummary(call, tasks => taskRows(call.world, tasks.filter(isDone))),

  'GET admin/mesMaintenanceTask/getMonthRepairFinishedCount': call =>
    finishedSummary(call, tasks => byDay(call.world, tasks).map(([day, ofDay]) =>
      ({ day, totalNum: ofDay.length, finishedTotal: count(ofDay, isDone), finishedRate: finishRate(ofDay) }))),

  'GET admin/post/dataList': () => [...operatorPosts.map(({ name }) => name), otherPosts],
  'GET admin/post/dataPostList': () => [...repairers.keys()],

  'GET admin/mesMaintenanceTask/getMonthRecheckTaskList': call => {
    const taskList = repairRows(call.world, tasksFor(call).filter(waitsForRecheck))
    return { total: taskList.length, taskList }
  },

  'GET admin/mesMaintenanceTask/getMonthRecheckFailRank': call =>
    ranked(groupBy(failedRepairs(call), menderOf).map(([mender, tasks]) => [mender, tasks.length])),

  'GET admin/mesMaintenanceTask/getMonthRecheckFailTaskDetail': call =>
    repairRows(call.world, failedRepairs(call).filter(task => menderOf(task).workCode === call.query.jobNumber)),

  /** The number of repair tasks that each person in the foreman's team grabbed and finished. */
  'GET admin/mesMaintenanceTask/getTaskSubUser': call => {
    const tasks = tasksFor(call)
    const [grabbed, finished] = [grabbersOf, finishersOf].map(countsFor => tasks.flatMap(countsFor)) as [Person[], Person[]]
    return teamOf(call.world, call.user).map(person => ({
      jobNumber: person.workCode,
      userName: person.name,
      avatar: avatarOf(person),
      grabTotal: grabbed.filter(worker => worker === person).length,
      finishedTotal: finished.filter(worker => worker === person).length,
    }))
  },

  'GET admin/mesMaintenanceTask/getGrapRankNumDetail': call => taskRows(call.world, tasksOfOne(call, grabbersOf)),
  'GET admin/mesMaintenanceTask/getFinishedRankNumDetail': call => repairRows(call.world, tasksOfOne(call, finishersOf)),

  'GET admin/mesMaintenanceTask/getRepairStatDetail': call => lists(call, tasksOfMills(call)),

  'GET admin/mesMaintenanceTask/getFactoryRepairStatDetail': call => ofEachMill(call, tasks => lists(call, tasks)),

  'GET admin/mesMaintenanceTask/getFactoryMonthTaskTrend': ({ world, user, query }) =>
    factoriesFor(user).map(factory => ({
      factoryName: factory.factoryName,
      taskMonthVoList: begunMonths(world, query.year).map(yearMonth => {
        const { reported, finished } = countTasks(world, shiftsOfMonth(yearMonth), workshopsIn([factory]))
        return { month: Number(yearMonth.slice(5)), reportTotal: reported, finishedTotal: finished }
      }),
    })),
})]

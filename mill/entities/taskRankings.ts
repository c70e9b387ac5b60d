import { crews, electricians } from '../data/crews'
import { posts, type Post } from '../data/posts'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { factoriesAsked, people, personBy, worksFor, type Person } from './people'
import { onDutyAt, tasksOfMills } from './tasks/scope'
import { taskRows, type Task } from './tasks/task'
import { finishersOf, grabbersOf, ranked } from './tasks/workers'

type Call = SignedInCall

/** Under the post of repairers stand their foremen as well, who mend with them. */
const repairers = new Map([...crews.map(crew => crew.mechanics), electricians].map(roles => {
  const team = roles.flatMap(role => posts.filter(post => post.roleCode === role))
  return [team[0]!.name, team]
}))
const mending = [...repairers.values()].flat()
const operators = posts.filter(post => !post.leads && !mending.includes(post) && crews.some(crew => crew.department === post.department))
const others = '其他'

/** Tells the people of a post, by its name or the one of its role. */
function isOf(name = ''): (post: Post) => boolean {
  if (name === others) return post => !mending.includes(post) && !operators.includes(post)
  const asked = repairers.get(name) ?? operators.filter(post => [post.name, post.roleName].includes(name))
  return asked.length ? post => asked.includes(post) : refuse('没有这个岗位')
}

/** Whom a task counts for, by the part of the path that names the ranking. */
const countsFor: Record<string, (task: Task) => Person[]> = {
  '': ({ reporter }) => reporter ? [reporter] : [],
  Grab: grabbersOf,
  Complete: finishersOf,
}

/** The people of a post by their tasks; whoever was on duty and has none comes last. */
function ranking(call: Call, countedFor: (task: Task) => Person[]) {
  const { world, query } = call
  const isAsked = isOf(query.postName)
  const totals = new Map<Person, number>()
  for (const person of tasksOfMills(call).flatMap(countedFor)) totals.set(person, (totals.get(person) ?? 0) + 1)

  const mills = factoriesAsked(call)
  const isOnDuty = onDutyAt(world, query)
  const isExpected = (person: Person) =>
    query.postName !== others && isOnDuty(person) && mills.some(mill => worksFor(person, mill))
  return ranked(people(world)
    .filter(person => isAsked(person.post) && (totals.has(person) || isExpected(person)))
    .map(person => [person, totals.get(person) ?? 0]))
}

function tasksBehind(call: Call, countedFor: (task: Task) => Person[]) {
  const person = personBy(call.world, 'workCode', call.query.jobNumber ?? '') ?? refuse('未找到该员工')
  return taskRows(call.world, tasksOfMills(call).filter(task => countedFor(task).includes(person)))
}

/** Each ranking of a shift or "Month", for the leaders of a mill or, as "Factory", of a park, and the tasks behind a row. */
const rankings = ['', 'Factory', 'Month', 'MonthFactory'].flatMap(scope => Object.entries(countsFor).flatMap(([kind, countedFor]) => {
  const route = `GET admin/mesMaintenanceTask/get${scope}RepairStat${kind}Rank` as const
  return endpoints({
    [route]: (call: Call) => ranking(call, countedFor),
    [`${route}Detail` as const]: (call: Call) => tasksBehind(call, countedFor),
  })
}))

export default [...rankings, ...endpoints({
  'GET admin/post/dataList': () => [...operators.map(({ name }) => name), others],
  'GET admin/post/dataPostList': () => [...repairers.keys()],
})]

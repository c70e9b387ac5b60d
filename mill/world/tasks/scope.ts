import { HOUR, MINUTE, readTime } from '../../clock'
import { crews, electricians } from '../../data/crews'
import { refuse, type SignedInCall } from '../../endpoints'
import type { World } from '../../world'
import { plateOf, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { requestedFactories, factoriesFor, people, worksFor, type Person } from '../people/people'
import { worksIn } from '../shifts/roster'
import { shiftAt, shiftOf, shiftsOfDay, shiftsOfMonth } from '../shifts/shifts'
import { taskBy, tasksOf, type Place } from './store'
import type { Task, Trade } from './task'

/** The trade of a repair worker or foreman; undefined for others. */
export function tradeOf({ post }: Person): Trade | undefined {
  if (electricians.includes(post.roleCode)) return 'electric'
  return crews.some(crew => crew.mechanics.includes(post.roleCode)) ? 'mechanic' : undefined
}

/** The people who repair the same machines, including the person. */
export const repairColleaguesOf = (world: World, repairer: Person): Person[] =>
  people(world).filter(person => tradeOf(person) === tradeOf(repairer)
    && person.post.department === repairer.post.department && worksFor(person, repairer.factory))

/** The workshops of some factories. */
export const workshopsIn = (all: readonly Factory[]): Place[] => all.flatMap(factory => crews.map(crew => ({ factory, crew })))

/** People outside the workshops, such as logistics, can report a fault but don't see the reports of others. */
const worksAtMachines = ({ post }: Person) => post.process !== ''

/** The workshops whose tasks a person sees: the own one, or all. */
export function placesOf(person: Person): Place[] {
  if (!worksAtMachines(person)) return []
  const all = workshopsIn(factoriesFor(person))
  const own = all.filter(({ crew }) => crew.department === person.post.department)
  return own.length ? own : all
}

const isIn = ({ factory, crew }: Place, machine: Machine) => factory === machine.factory && machine.process.code in crew.processes

/** The workshop that repairs a machine, if any. */
export const placeOf = (machine: Machine) => workshopsIn([machine.factory]).find(place => isIn(place, machine))

export const looksAfter = (person: Person, machine: Machine) => placesOf(person).some(place => isIn(place, machine))

/** Finds a task by its id. Refuses users of other mills, except its reporter. */
export function taskFor({ world, user }: Pick<SignedInCall, 'world' | 'user'>, taskId: unknown): Task {
  const task = taskBy(world, String(taskId))
  return task && (task.reporter === user || (worksAtMachines(user) && worksFor(user, task.machine.factory))) ? task : refuse('任务不存在')
}

type Query = SignedInCall['query']

/** The shifts of the requested month, day or span of time. */
function requestedShifts(world: World, { yearMonth, dayTime, planStartTimeX, planEndTimeX }: Query): number[] {
  if (yearMonth) return shiftsOfMonth(yearMonth)
  if (dayTime) return shiftsOfDay(dayTime)
  const [from, to] = [readTime(planStartTimeX), readTime(planEndTimeX)]
  if (to.getTime() - from.getTime() > 31 * 24 * HOUR) refuse('时间范围过长')
  return numbers(shiftAt(world, from).number, shiftAt(world, new Date(to.getTime() - MINUTE)).number + 1)
}

/** The tasks of some workshops in the requested shifts, newest first. */
function tasksAt(world: World, query: Query, places: readonly Place[]): Task[] {
  const tasks = tasksOf(world, requestedShifts(world, query), places)
  if (query.yearMonth || query.dayTime) return tasks
  const [from, to] = [readTime(query.planStartTimeX), readTime(query.planEndTimeX)]
  return tasks.filter(({ reported }) => reported >= from && reported < to)
}

/** Returns a test for the people who work in the requested shifts. */
export function onDutyAt(world: World, query: Query) {
  const shifts = requestedShifts(world, query).map(number => shiftOf(world, number))
  return (person: Person) => shifts.some(shift => worksIn(world, person, shift))
}

/** The requested tasks of the user's workshop. Repair workers see only those of their trade. */
export function tasksFor({ world, user, query }: Pick<SignedInCall, 'world' | 'user' | 'query'>): Task[] {
  const trade = tradeOf(user)
  return tasksAt(world, query, placesOf(user)).filter(task => !trade || task[trade])
}

/** All tasks in the mills of a leader, or only those for electricians if the request says so. */
export const tasksOfMills = (call: Pick<SignedInCall, 'world' | 'user' | 'query'>, mills = requestedFactories(call)): Task[] =>
  tasksAt(call.world, call.query, worksAtMachines(call.user) ? workshopsIn(mills) : []).filter(
    task => call.query.taskBusiType !== '2' || task.electric,
  )

export function searched(tasks: readonly Task[], keyword = '') {
  return tasks.filter(({ machine, description, reporter }) =>
    [plateOf(machine), machine.machineName, machine.process.name, description, reporter?.name].some(text => text?.includes(keyword)))
}

const numbers = (from: number, to: number) => Array.from({ length: to - from }, (_, step) => from + step)

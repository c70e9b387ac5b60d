import { addTime, MINUTE, readSpan } from '../../clock'
import { crews, electricians } from '../../data/crews'
import { refuse, type SignedInCall } from '../../endpoints'
import { range } from '../../lists'
import type { World } from '../../world'
import { plateOf, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { requestedFactories, factoriesFor, people, worksFor, type Person } from '../people/people'
import { worksIn } from '../shifts/roster'
import { shiftAt, shiftOf, shiftsOfDay, shiftsOfMonth } from '../shifts/shifts'
import { taskBy, tasksOf, type Place } from './store'
import type { Task, Trade } from './task'

/** The trade of a repair worker or foreman. Undefined for other people. */
export function tradeOf({ post }: Person): Trade | undefined {
  if (electricians.includes(post.roleCode)) return 'electric'
  return crews.some(crew => crew.mechanics.includes(post.roleCode)) ? 'mechanic' : undefined
}

/** The people who repair the same machines as a person, including this person. */
export const repairColleaguesOf = (world: World, repairer: Person): Person[] =>
  people(world).filter(person => tradeOf(person) === tradeOf(repairer)
    && person.post.department === repairer.post.department && worksFor(person, repairer.factory))

/** The workshops of some mills, each with its repair crew. */
export const workshopsIn = (all: readonly Factory[]): Place[] => all.flatMap(factory => crews.map(crew => ({ factory, crew })))

/**
 * Whether a person works at machines. Other people, for example in logistics, can report a fault but don't see the
 * reports of others.
 */
const worksAtMachines = ({ post }: Person) => post.process !== ''

/**
 * The workshops whose repair tasks a person sees: the person's own workshop or, for people outside of the workshops,
 * all of them.
 */
export function placesOf(person: Person): Place[] {
  if (!worksAtMachines(person)) return []
  const all = workshopsIn(factoriesFor(person))
  const own = all.filter(({ crew }) => crew.department === person.post.department)
  return own.length ? own : all
}

const isIn = ({ factory, crew }: Place, machine: Machine) => factory === machine.factory && machine.process.code in crew.processes

/** The workshop whose repair workers look after a machine. Undefined if there is none. */
export const placeOf = (machine: Machine) => workshopsIn([machine.factory]).find(place => isIn(place, machine))

export const looksAfter = (person: Person, machine: Machine) => placesOf(person).some(place => isIn(place, machine))

/** Finds a repair task by its id. Refuses users from other mills, unless they reported the fault. */
export function taskFor({ world, user }: Pick<SignedInCall, 'world' | 'user'>, taskId: unknown): Task {
  const task = taskBy(world, String(taskId))
  return task && (task.reporter === user || (worksAtMachines(user) && worksFor(user, task.machine.factory))) ? task : refuse('任务不存在')
}

type Query = SignedInCall['query']

/** The numbers of the shifts in the requested month, day or span of time. */
function requestedShifts(world: World, { yearMonth, dayTime, planStartTimeX, planEndTimeX }: Query): number[] {
  if (yearMonth) return shiftsOfMonth(yearMonth)
  if (dayTime) return shiftsOfDay(dayTime)
  const [from, to] = readSpan(planStartTimeX, planEndTimeX)
  return range(shiftAt(world, from).number, shiftAt(world, addTime(to, -MINUTE)).number)
}

/** The repair tasks of some workshops that were reported in the requested time, newest first. */
function tasksAt(world: World, query: Query, places: readonly Place[]): Task[] {
  const tasks = tasksOf(world, requestedShifts(world, query), places)
  if (query.yearMonth || query.dayTime) return tasks
  const [from, to] = readSpan(query.planStartTimeX, query.planEndTimeX)
  return tasks.filter(({ reported }) => reported >= from && reported < to)
}

/** Returns a function that tells whether a person works in one of the requested shifts. */
export function onDutyAt(world: World, query: Query) {
  const shifts = requestedShifts(world, query).map(number => shiftOf(world, number))
  return (person: Person) => shifts.some(shift => worksIn(world, person, shift))
}

/**
 * The repair tasks of the user's workshops that were reported in the requested time. Repair workers see only the
 * tasks for their trade.
 */
export function tasksFor({ world, user, query }: Pick<SignedInCall, 'world' | 'user' | 'query'>): Task[] {
  const trade = tradeOf(user)
  return tasksAt(world, query, placesOf(user)).filter(task => !trade || task[trade])
}

/**
 * All repair tasks in a leader's mills that were reported in the requested time. With `taskBusiType` 2, only those to
 * which electricians were called.
 */
export const tasksOfMills = (call: Pick<SignedInCall, 'world' | 'user' | 'query'>, mills = requestedFactories(call)): Task[] =>
  tasksAt(call.world, call.query, worksAtMachines(call.user) ? workshopsIn(mills) : []).filter(
    task => call.query.taskBusiType !== '2' || task.electric,
  )

export function searched(tasks: readonly Task[], keyword = '') {
  return tasks.filter(({ machine, description, reporter }) =>
    [plateOf(machine), machine.machineName, machine.process.name, description, reporter?.name].some(text => text?.includes(keyword)))
}

import { latestFirst } from '../../clock'
import { crews, type Crew } from '../../data/crews'
import { sum } from '../../figures'
import { defineEntity, workedUntil, type World } from '../../world'
import { factories, type Factory } from '../people/factories'
import { shiftAt, shiftOf } from '../shifts/shifts'
import { generateTasks } from './generateTasks'
import { isDone, type Task } from './task'

/** A workshop of one mill, with the crew that repairs its machines. */
export interface Place { factory: Factory, crew: Crew }

/** The repair tasks of a shift in one workshop, keyed by `codeOf`. They are generated when they are first needed. */
const storedTasks = defineEntity(() => new Map<string, Task[]>())

const twoDigits = (place: number) => String(place).padStart(2, '0')

/**
 * Identifies a shift in one workshop. The code consists of the numbers of the shift, the mill and the crew, such as
 * "40514", "02" and "01". The id of a repair task begins with this code.
 */
const codeOf = (shift: number, { factory, crew }: Place) =>
  `${shift}${twoDigits(factories.indexOf(factory))}${twoDigits(crews.indexOf(crew))}`

function storeTasks(world: World, code: string): Task[] {
  const tasks = findOrGenerate(world, code)
  storedTasks(world).set(code, tasks)
  return tasks
}

/** Returns the repair tasks of a shift in one workshop. Tasks that aren't stored yet are generated, but not stored. */
function findOrGenerate(world: World, code: string): Task[] {
  const [, shift, factory, crew] = /^(\d+)(\d\d)(\d\d)$/.exec(code) ?? []
  const place = { factory: factories[Number(factory)], crew: crews[Number(crew)] }
  if (!place.factory || !place.crew) return []
  return storedTasks(world).get(code) ?? generateTasks(world, shiftOf(world, Number(shift)), place as Place, code, workedUntil(world))
}

function applyDueSteps(world: World, tasks: Task[]): Task[] {
  const [now, worked] = [world.now(), workedUntil(world)]
  return tasks.filter(task => {
    while (task.future?.[0] && task.future[0].at <= worked) task.future.shift()!.take()
    return task.reported <= now
  })
}

export const taskBy = (world: World, taskId: string) =>
  applyDueSteps(world, storeTasks(world, taskId.slice(0, -3))).find(task => task.taskId === taskId)

function begun(world: World, shifts: readonly number[]) {
  const { number } = shiftAt(world)
  return shifts.filter(shift => shift <= number)
}

/** All repair tasks of some workshops in some shifts, newest first. */
export function tasksOf(world: World, shifts: readonly number[], places: readonly Place[]): Task[] {
  return begun(world, shifts).flatMap(shift => places.flatMap(place => applyDueSteps(world, storeTasks(world, codeOf(shift, place)))))
    .sort(latestFirst(({ reported }) => reported))
}

/**
 * Numbers of repair tasks in finished shifts whose tasks aren't stored. To store all tasks of a year would take too
 * much memory.
 */
const storedCounts = defineEntity(() => new Map<string, Counts>())

interface Counts { reported: number, finished: number }

function countOn(world: World, code: string): Counts {
  const known = storedTasks(world).has(code) ? undefined : storedCounts(world).get(code)
  if (known) return known
  const all = findOrGenerate(world, code)
  const tasks = applyDueSteps(world, all)
  const counts = { reported: tasks.length, finished: tasks.filter(isDone).length }
  if (all.every(({ future }) => !future?.length)) storedCounts(world).set(code, counts)
  return counts
}

/** Counts the repair tasks of some workshops in some shifts, and how many of them are finished. */
export function countTasks(world: World, shifts: readonly number[], places: readonly Place[]): Counts {
  const counts = begun(world, shifts).flatMap(shift => places.map(place => countOn(world, codeOf(shift, place))))
  return { reported: sum(counts, ({ reported }) => reported), finished: sum(counts, ({ finished }) => finished) }
}

export function addTask(world: World, place: Place, task: Omit<Task, 'taskId'>): Task {
  const code = codeOf(shiftAt(world).number, place)
  const tasks = storeTasks(world, code)
  const added = { ...task, taskId: `${code}${100 + tasks.length}` }
  tasks.push(added)
  return added
}

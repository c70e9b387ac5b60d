import { HOUR } from '../../clock'
import { crews, type Crew } from '../../data/crews'
import { defineEntity, type World } from '../../world'
import { factories, type Factory } from '../places'
import { shiftAt, shiftOf } from '../shifts'
import { makeUpTasks } from './madeUp'
import type { Task } from './task'

/** The workshop of a crew in one factory. */
export interface Place { factory: Factory; crew: Crew }

/** The tasks of one shift and workshop; what is on a shelf is made up when somebody first looks. */
const shelves = defineEntity('tasks', () => new Map<string, Task[]>())

const twoDigits = (place: number) => String(place).padStart(2, '0')

/** "40514" "02" "01" for shift, factory and crew; with three more digits the id of a task. */
const codeOf = (shift: number, { factory, crew }: Place) =>
  `${shift}${twoDigits(factories.indexOf(factory))}${twoDigits(crews.indexOf(crew))}`

function shelf(world: World, code: string): Task[] {
  const tasks = lookUp(world, code)
  shelves(world).set(code, tasks)
  return tasks
}

/** What is on a shelf, or would be. */
function lookUp(world: World, code: string): Task[] {
  const [, shift, factory, crew] = /^(\d+)(\d\d)(\d\d)$/.exec(code) ?? []
  const place = { factory: factories[Number(factory)], crew: crews[Number(crew)] }
  if (!place.factory || !place.crew) return []
  return shelves(world).get(code) ?? makeUpTasks(world, shiftOf(world, Number(shift)), place as Place, code, workedUntil(world))
}

/** The people of the mill catch up with their work once an hour: in between nobody takes from users what they are looking at. */
const workedUntil = ({ began, now }: World) => new Date(now().getTime() - (now().getTime() - began.getTime()) % HOUR)

function happened(world: World, tasks: Task[]): Task[] {
  const [now, worked] = [world.now(), workedUntil(world)]
  return tasks.filter(task => {
    while (task.future?.[0] && task.future[0].at <= worked) task.future.shift()!.take()
    return task.reported <= now
  })
}

export const taskBy = (world: World, taskId: string) =>
  happened(world, shelf(world, taskId.slice(0, -3))).find(task => task.taskId === taskId)

function begun(world: World, shifts: readonly number[]) {
  const { number } = shiftAt(world)
  return shifts.filter(shift => shift <= number)
}

/** All tasks that some shifts have brought to some workshops, newest first. */
export function tasksOf(world: World, shifts: readonly number[], places: readonly Place[]): Task[] {
  return begun(world, shifts).flatMap(shift => places.flatMap(place => happened(world, shelf(world, codeOf(shift, place)))))
    .sort((a, b) => b.reported.getTime() - a.reported.getTime())
}

/** How many they are, and how many of them are done. Made up for this alone they aren't kept: those of a year would fill the memory. */
export function countTasks(world: World, shifts: readonly number[], places: readonly Place[]) {
  let [reported, finished] = [0, 0]
  for (const shift of begun(world, shifts))
    for (const place of places) {
      const tasks = happened(world, lookUp(world, codeOf(shift, place)))
      reported += tasks.length
      finished += tasks.filter(task => task.done).length
    }
  return { reported, finished }
}

export function addTask(world: World, place: Place, task: Omit<Task, 'taskId'>) {
  const code = codeOf(shiftAt(world).number, place)
  const tasks = shelf(world, code)
  tasks.push({ ...task, taskId: `${code}${100 + tasks.length}` })
}

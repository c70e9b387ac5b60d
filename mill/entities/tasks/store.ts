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
  const [, shift, factory, crew] = /^(\d+)(\d\d)(\d\d)$/.exec(code) ?? []
  const place = { factory: factories[Number(factory)], crew: crews[Number(crew)] }
  if (!place.factory || !place.crew) return []
  if (!shelves(world).has(code))
    shelves(world).set(code, makeUpTasks(world, shiftOf(world, Number(shift)), place as Place, code, workedUntil(world)))
  return shelves(world).get(code)!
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

/** All tasks that some shifts have brought to some workshops, newest first. */
export function tasksOf(world: World, shifts: readonly number[], places: readonly Place[]): Task[] {
  const begun = shifts.filter(shift => shift <= shiftAt(world).number)
  return begun.flatMap(shift => places.flatMap(place => happened(world, shelf(world, codeOf(shift, place)))))
    .sort((a, b) => b.reported.getTime() - a.reported.getTime())
}

export function addTask(world: World, place: Place, task: Omit<Task, 'taskId'>) {
  const code = codeOf(shiftAt(world).number, place)
  const tasks = shelf(world, code)
  tasks.push({ ...task, taskId: `${code}${100 + tasks.length}` })
}

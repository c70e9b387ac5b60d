import { crews } from '../../data/crews'
import type { World } from '../../world'
import { workingMachines } from '../output/work'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'
import { workshopsIn } from '../tasks/scope'
import { tasksOf } from '../tasks/store'
import { isAlarm } from '../tasks/task'
import type { Machine } from './machines'

/** An alarm raised by a machine. */
interface Alarm {
  machine: Machine
  name: string
  from: Date
  restored?: Date
}

/** Alarms that need a repair. Each is a repair task as well, and lasts until it is done. */
export const alarmsNeedingRepair = (world: World, factory: Factory, shift: Shift): Alarm[] =>
  tasksOf(world, [shift.number], workshopsIn([factory])).filter(isAlarm)
    .map(({ machine, description, reported, done }) => ({ machine, name: description, from: reported, restored: done }))

export const shortAlarms = (world: World, factory: Factory, shift: Shift, processCode: string): Alarm[] => {
  const chance = world.random(`alarms ${factory.factoryCode} ${processCode} ${shift.number}`)
  const machines = workingMachines(world, factory, processCode)
  const names = crews.flatMap(crew => crew.processes[processCode]?.alarms ?? [])
  if (!machines.length || !names.length) return []
  return Array.from({ length: chance.whole(8, 20) }, () => {
    const from = new Date(shift.start.getTime() + chance.whole(0, 719 * 60) * 1000)
    return {
      machine: chance.pick(machines),
      name: chance.pick(names),
      from,
      restored: new Date(from.getTime() + chance.whole(20, 15 * 60) * 1000),
    }
  })
}

/** The alarms of some processes that begin in a shift, including those still to come. */
export const alarmsIn = (world: World, factory: Factory, shift: Shift, codes: readonly string[]) =>
  [...alarmsNeedingRepair(world, factory, shift), ...codes.flatMap(code => shortAlarms(world, factory, shift, code))]
    .filter(({ machine }) => codes.includes(machine.process.code))

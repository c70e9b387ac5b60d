import { addTime } from '../../clock'
import { crews } from '../../data/crews'
import type { World } from '../../world'
import { workingMachines } from '../output/work'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'
import { workshopsIn } from '../tasks/scope'
import { tasksOf } from '../tasks/store'
import { isAlarm } from '../tasks/task'
import type { Machine } from './machines'

/** An alarm that a machine raised. */
interface Alarm {
  machine: Machine
  name: string
  from: Date
  restored?: Date
}

/** The alarms of a shift that need a repair. Each of them is also a repair task, and lasts until the task is done. */
export const alarmsNeedingRepair = (world: World, factory: Factory, shift: Shift): Alarm[] =>
  tasksOf(world, [shift.number], workshopsIn([factory])).filter(isAlarm)
    .map(({ machine, description, reported, done }) => ({ machine, name: description, from: reported, restored: done }))

export const shortAlarms = (world: World, factory: Factory, shift: Shift, processCode: string): Alarm[] => {
  const chance = world.random(`alarms ${factory.factoryCode} ${processCode} ${shift.number}`)
  const machines = workingMachines(world, factory, processCode)
  const names = crews.flatMap(crew => crew.processes[processCode]?.alarms ?? [])
  if (!machines.length || !names.length) return []
  return Array.from({ length: chance.whole(8, 20) }, () => {
    const from = addTime(shift.start, chance.whole(0, 719 * 60) * 1000)
    return {
      machine: chance.pick(machines),
      name: chance.pick(names),
      from,
      restored: addTime(from, chance.whole(20, 15 * 60) * 1000),
    }
  })
}

/** The alarms of some processes in a shift. In the running shift, the result includes alarms that haven't begun yet. */
export const alarmsIn = (world: World, factory: Factory, shift: Shift, codes: readonly string[]) =>
  [...alarmsNeedingRepair(world, factory, shift), ...codes.flatMap(code => shortAlarms(world, factory, shift, code))]
    .filter(({ machine }) => codes.includes(machine.process.code))

import { readTime, writeTime } from '../clock'
import { endpoints } from '../endpoints'
import type { World } from '../world'
import { bindingsAt } from './bindings'
import { breaksOf } from './floor/breaks'
import { countAbnormal } from './floor/spindles'
import { plateOf, type Machine } from './machines'
import { shiftAt, shiftOf } from './shifts'
import { placesOf } from './tasks/scope'
import { tasksOf } from './tasks/store'
import { isDone } from './tasks/task'
import { workOf } from './work'

/** Spindles that went wrong; other machines than spinning frames have none. */
const abnormalOn = (world: World, machine: Machine, numbers: readonly number[]) => machine.process.code !== 'WP_Spinning' ? 0
  : numbers.map(number => shiftOf(world, number)).filter(({ start }) => start <= world.now()).reduce((sum, shift) => {
      const { empty, lagging, weakTwist } = countAbnormal(world, machine, shift, breaksOf(world, machine, shift))
      return sum + empty + lagging + weakTwist
    }, 0)

export default endpoints({
  // With what repairers want to know of theirs.
  'GET mesmultidata/worktable/{jobType}/detail': ({ world, user, query }) => {
    const shift = shiftAt(world, readTime(query.workStartTime), user.post.shift)
    const numbers = shift.group ? [shift.number] : [shift.number, shift.number + 1]
    const tasks = tasksOf(world, numbers, placesOf(user))
    return {
      optStartTime: writeTime(shift.start),
      optEndTime: writeTime(shift.end),
      details: bindingsAt(world, user, shift.start).map(({ machine }) => {
        const own = tasks.filter(task => task.machine === machine)
        return {
          machineCode: machine.machineCode,
          machineNum: plateOf(machine),
          avgEfficiency: shift.start <= world.now() ? workOf(world, machine, shift).efficiency : null,
          taskCount: own.length,
          todoTaskCount: own.filter(task => !isDone(task)).length,
          abnormalIngotCount: abnormalOn(world, machine, numbers),
        }
      }),
    }
  },

  'GET mesmultidata/worktable/{jobType}/myMachineList': ({ world, user, query }) =>
    bindingsAt(world, user, readTime(query.workTime)).map(({ machine }) => ({ machineNo: plateOf(machine) })),
})

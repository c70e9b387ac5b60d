import { readTime, writeTime } from '../clock'
import { endpoints } from '../endpoints'
import { bindingsAt } from './bindings'
import { plateOf } from './machines'
import { shiftAt } from './shifts'
import { isDone } from './tasks/task'
import { placesOf } from './tasks/scope'
import { tasksOf } from './tasks/store'
import { workOf } from './work'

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
          abnormalIngotCount: 0,
        }
      }),
    }
  },

  'GET mesmultidata/worktable/{jobType}/myMachineList': ({ world, user, query }) =>
    bindingsAt(world, user, readTime(query.workTime)).map(({ machine }) => ({ machineNo: plateOf(machine) })),
})

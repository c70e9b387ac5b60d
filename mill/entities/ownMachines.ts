import { readTime, writeTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { bindingsAt, usualMachines } from './bindings'
import { breaksOf } from './floor/breaks'
import { countAbnormal } from './floor/spindles'
import { callingMachines } from './machineAlarms'
import { plateOf, type Machine } from './machines'
import { teamOf } from './people'
import { ownShiftAt } from './roster'
import { shiftAt, shiftOf, type Shift } from './shifts'
import { placesOf } from './tasks/scope'
import { tasksOf } from './tasks/store'
import { isDone } from './tasks/task'
import { awaitsWiping, daysSinceWiping, wipedSince } from './wipings/machines'
import { workOf } from './work'

/** Spindles that went wrong; other machines than spinning frames have none. */
function abnormalOn(world: World, machine: Machine, shift: Shift) {
  if (machine.process.code !== 'WP_Spinning') return 0
  const { empty, lagging, weakTwist } = countAbnormal(world, machine, shift, breaksOf(world, machine, shift))
  return empty + lagging + weakTwist
}

/** The day of day people is known by its newest half. */
const newestHalf = (world: World, { number, group, start }: Shift) => {
  const evening = shiftOf(world, number + 1)
  return !group && start <= world.now() && evening.start <= world.now() ? evening : shiftOf(world, number)
}

/** What somebody tends, or what his people do if he leads some. */
const watchedBy = ({ world, user }: SignedInCall, shift: Shift) => [
  ...new Set(
    (user.post.leads ? teamOf(world, user) : [user])
      .flatMap(person => bindingsAt(world, person, shift.start))
      .map(({ machine }) => machine),
  ),
]

/** 0 being wiped, 8 waits for it today, 9 wiped today, else how many days ago; a machine that was wiped long ago has no mark. */
function wipingOf(world: World, machine: Machine, shift: Shift) {
  if (shift.end > world.now()) {
    if (wipedSince(world, machine)) return 0
    if (awaitsWiping(world, machine)) return 8
  }
  const days = daysSinceWiping(world, machine, shift) ?? Infinity
  return days > 7 ? null : days || 9
}

export default endpoints({
  // With what repairers want to know of theirs. A card asks for a few: for those that wait for repair, if there are any.
  'GET mesmultidata/worktable/{jobType}/detail': call => {
    const { world, user, query } = call
    const shift = shiftAt(world, readTime(query.workStartTime), user.post.shift)
    const half = newestHalf(world, shift)
    const hasBegun = half.start <= world.now()
    const isNow = hasBegun && world.now() < half.end
    const tasks = tasksOf(world, shift.group ? [shift.number] : [shift.number, shift.number + 1], placesOf(user))
    const calling = callingMachines(world, user.factory)
    const machines = watchedBy(call, half).map(machine => {
      const own = tasks.filter(task => task.machine === machine)
      const todo = own.filter(task => !isDone(task))
      return { machine, own, todo }
    })
    if (query.limit) machines.sort((one, other) => other.todo.length - one.todo.length).splice(Number(query.limit))
    return {
      optStartTime: writeTime(half.start),
      optEndTime: writeTime(half.end),
      details: machines.map(({ machine, own, todo }) => ({
        machineCode: machine.machineCode,
        machineNum: plateOf(machine),
        avgEfficiency: hasBegun ? workOf(world, machine, half).efficiency : null,
        taskCount: own.length,
        todoTaskCount: todo.length,
        abnormalIngotCount: hasBegun ? abnormalOn(world, machine, half) : 0,
        // 2 calls for somebody, 3 stands still, 4 runs: nobody asks that of another shift
        runStatus: !isNow ? null : todo.some(({ stopped }) => stopped) ? 3 : calling.has(machine) ? 2 : 4,
        wipingStatus: wipingOf(world, machine, half),
      })),
    }
  },

  /** Whoever pushes yarn serves the winders (1) and the spinning frames (2). */
  'GET mesmultidata/worktable/{jobType}/myMachineList': ({ world, user, query }) => {
    const time = readTime(query.workTime)
    const machines = query.processType === '2' && user.post.process !== 'WP_Spinning'
      ? ownShiftAt(world, user, time) ? usualMachines(world, user, 'WP_Spinning') : []
      : bindingsAt(world, user, time).map(({ machine }) => machine)
    return machines.map(machine => ({ machineNo: plateOf(machine) }))
  },
})

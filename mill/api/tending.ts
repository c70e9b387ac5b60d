import { readTime, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { average, hundredths, tenths } from '../figures'
import { pageOf } from '../lists'
import type { World } from '../world'
import { breaksOf } from '../world/floor/breaks'
import { countAbnormal } from '../world/floor/spindles'
import { alarmsNeedingRepair, shortAlarms } from '../world/machines/alarms'
import { type Machine, plateOf } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { type AllMachineFigures, type MachineFigures, machineFiguresIn, runningRate } from '../world/output/machineShifts'
import { workingMachines, workOf } from '../world/output/work'
import type { Factory } from '../world/people/factories'
import { avatarOf, requestedFactory, type Person, personBy, teamOf } from '../world/people/people'
import { ownShiftAt, shiftOn } from '../world/shifts/roster'
import { groupName, offeredOn, requestedShift, type Shift, shiftAt, shiftByKey, shiftOf } from '../world/shifts/shifts'
import { placesOf } from '../world/tasks/scope'
import { tasksOf } from '../world/tasks/store'
import { isDone } from '../world/tasks/task'
import { type Binding, bindingsOf, mainId, mergeByMachine, tendedAt } from '../world/tending/bindings'
import { usualMachines } from '../world/tending/usualMachines'
import { awaitsWiping, daysSinceWiping, wipedSince } from '../world/wipings/machines'

/** A row for one person in one shift, with the machines that this person tends. */
function rowOf(bindings: Binding[]) {
  const [{ person, shift }] = bindings as [Binding]
  return {
    id: mainId(bindings[0]!),
    jobNum: person.workCode,
    userName: person.name,
    jobName: person.post.name,
    shiftGroupCode: groupName(shift),
    shiftCode: shift.name,
    machineNums: bindings.map(({ machine }) => plateOf(machine)).join(','),
    machineProportion: hundredths(average(bindings.map(({ share }) => share))!),
  }
}

/** The people whose machines the user may see: the user and, for leaders, the team. */
const peopleVisibleTo = (world: World, user: Person) => [user, ...teamOf(world, user)]

/** The machines that people tended on the requested day: a list for each person, earliest shift first. */
function tendedOn({ world, user, query }: SignedInCall): Binding[][] {
  const factory = requestedFactory({ user, query })
  const all = peopleVisibleTo(world, user).filter(person => person.factory === factory).flatMap(person => {
    const shift = shiftOn(world, person, query.workDate ?? '')
    const isRequested = shift && (!query.shiftCode || shift.name === query.shiftCode)
    const bindings = isRequested ? mergeByMachine(world, bindingsOf(world, person, shift)) : []
    const found = bindings.filter(({ machine }) => !query.processCode || machine.process.code === query.processCode)
    return found.length ? [found] : []
  })
  return all.sort(([a], [b]) => a!.shift.start.getTime() - b!.shift.start.getTime())
}

function bindingsBy(world: World, id = ''): Binding[] {
  const [workCode = '', key = ''] = id.split('.')
  const person = personBy(world, 'workCode', workCode)
  return person && /^\d+d?$/.test(key) ? mergeByMachine(world, bindingsOf(world, person, shiftByKey(world, key))) : []
}

/**
 * The weight in kilograms of the sliver in a full can, of a finished lap, and of the laps that a comber uses up
 * before it needs new ones.
 */
const fullAt = { can: 30, lap: 25, lapsOfComber: 200 }

const minutesUntil = (weight: number, { kg, kgPerHour, isOver }: MachineFigures) =>
  isOver ? null : Math.ceil((weight - kg % weight) / kgPerHour * 60)

/** Figures that only the machines of one process have, keyed by the code of the process. */
const figures: Partial<Record<string, (done: MachineFigures, place: AllMachineFigures['place']) => object>> = {
  WP_BP: done => ({ operationalRate: runningRate(done) }),
  WP_Card: ({ speed, kgPerHour, stops }) => ({ speed, hourlyOutput: tenths(kgPerHour), breakStopCount: stops }),
  WP_Combing: done => ({
    speed: done.speed,
    nextChangeConeTime: minutesUntil(fullAt.can, done),
    nextChangeLapTime: minutesUntil(fullAt.lapsOfComber, done),
  }),
  WP_Lap: ({ speed, kg, stops }) => ({ speed, changeLapTimes: Math.floor(kg / fullAt.lap), stopCount: stops }),
  WP_Roving: ({ stops }) => ({ stopCount: stops }),
  WP_Spinning: ({ breaks }, place) => ({ breakCount: breaks, breakCountRank: place(other => other.breaks < breaks) }),
}

/**
 * Rows for the machines that a person tends, ranked among all working machines. If the shift hasn't begun, the rows
 * hold no figures.
 */
function rowsOf(world: World, tended: readonly Binding[], working: readonly Machine[], shift: Shift) {
  const { of, place } = machineFiguresIn(world, shift.start <= world.now() ? working : [], shift)

  return tended.map(({ machine, share }) => {
    const row = { machineCode: machine.machineCode, machineNum: plateOf(machine), machineProportion: share }
    const done = of(machine)
    if (!done) return row
    const { kg, efficiency } = done
    return {
      ...row,
      output: kg,
      avgEfficiency: efficiency,
      outputRank: place(other => other.kg > kg),
      ...figures[machine.process.code]?.(done, place),
    }
  })
}

/** The machines of a mill that need an operator now, since they have raised an alarm. */
function callingMachines(world: World, factory: Factory): Set<Machine> {
  const [now, shift] = [world.now(), shiftAt(world)]
  const all = [...alarmsNeedingRepair(world, factory, shift), ...processes.flatMap(({ code }) => shortAlarms(world, factory, shift, code))]
  return new Set(all.filter(({ from, restored }) => from <= now && (!restored || restored > now)).map(({ machine }) => machine))
}

/** Number of abnormal spindles on a machine. Only spinning frames can have them. */
function abnormalOn(world: World, machine: Machine, shift: Shift) {
  if (machine.process.code !== 'WP_Spinning') return 0
  const { empty, lagging, weakTwist } = countAbnormal(world, machine, shift, breaksOf(world, machine, shift))
  return empty + lagging + weakTwist
}

/**
 * Returns the shift whose figures a user sees. The shift of a day worker covers the morning and the evening shift.
 * Its figures are those of the evening shift once that has begun, before then those of the morning shift.
 */
const newestHalf = (world: World, { number, group, start }: Shift) => {
  const evening = shiftOf(world, number + 1)
  return !group && start <= world.now() && evening.start <= world.now() ? evening : shiftOf(world, number)
}

/** The machines that the user tends in a shift. For a leader, the machines that the team tends. */
const machinesWatchedBy = ({ world, user }: SignedInCall, shift: Shift) => [
  ...new Set(
    (user.post.leads ? teamOf(world, user) : [user])
      .flatMap(person => tendedAt(world, person, shift.start))
      .map(({ machine }) => machine),
  ),
]

/**
 * The mark of a machine in the app: 0 is being wiped, 8 waits for its wiping today, 9 was wiped today, 1 to 7 are the
 * days since its last wiping. Null if that was more than a week ago.
 */
function wipingOf(world: World, machine: Machine, shift: Shift) {
  if (shift.end > world.now()) {
    if (wipedSince(world, machine)) return 0
    if (awaitsWiping(world, machine)) return 8
  }
  const days = daysSinceWiping(world, machine, shift) ?? Infinity
  return days > 7 ? null : days || 9
}

export default endpoints({
  // The names of the shifts on a day. The running shift comes first, since the app selects the first entry.
  'GET mesmultidata/worktable/dailyMachineDetail/shifts': ({ world, query }) => {
    const now = world.now()
    const names = offeredOn(world, query.workDate).map(({ name }) => name)
    const running = offeredOn(world, query.workDate).find(({ group, start, end }) => group && start <= now && now < end)
    return [...new Set(running ? [running.name, ...names] : names)]
  },

  'GET mesmultidata/worktable/dailyMachineDetail/page': call => pageOf(tendedOn(call), call.query, rowOf),

  'GET mesmultidata/worktable/dailyMachineDetail/detail': ({ world, user, query }) => {
    const bindings = bindingsBy(world, query.id)
    const [first] = bindings
    if (!first || !peopleVisibleTo(world, user).includes(first.person)) refuse('没有看台记录')
    return {
      ...rowOf(bindings),
      avatar: avatarOf(first.person),
      processDesc: `${first.machine.process.name}工序`,
      machineNumsProportion: Object.fromEntries(bindings.map(({ machine, share }) => [plateOf(machine), share])),
      planStartTime: first.shift.day,
    }
  },

  'GET mesmultidata/worktable/machines': ({ world, user, query }) => {
    const shift = requestedShift({ world, query })
    const tended = tendedAt(world, user, shift.start)
    return [...new Set(tended.map(({ machine }) => machine.process.code))].map(code => {
      const own = tended.filter(({ machine }) => machine.process.code === code)
      return { processName: code, machineDetails: rowsOf(world, own, workingMachines(world, user.factory, code), shift) }
    })
  },

  // The machines that the user tends, with their repair tasks. With `limit`, only the machines with the most open
  // tasks.
  'GET mesmultidata/worktable/{jobType}/detail': call => {
    const { world, user, query } = call
    const shift = shiftAt(world, readTime(query.workStartTime), user.post.shift)
    const half = newestHalf(world, shift)
    const hasBegun = half.start <= world.now()
    const isNow = hasBegun && world.now() < half.end
    const tasks = tasksOf(world, shift.group ? [shift.number] : [shift.number, shift.number + 1], placesOf(user))
    const calling = callingMachines(world, user.factory)
    const machines = machinesWatchedBy(call, half).map(machine => {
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
        // 2 needs an operator, 3 stands still, 4 runs. Null unless the shift is running.
        runStatus: !isNow ? null : todo.some(({ isStopped }) => isStopped) ? 3 : calling.has(machine) ? 2 : 4,
        wipingStatus: wipingOf(world, machine, half),
      })),
    }
  },

  /**
   * The machines that the user serves. Yarn pushers serve two kinds: the winding machines or, with `processType` 2,
   * the spinning frames.
   */
  'GET mesmultidata/worktable/{jobType}/myMachineList': ({ world, user, query }) => {
    const time = readTime(query.workTime)
    const machines = query.processType === '2' && user.post.process !== 'WP_Spinning'
      ? ownShiftAt(world, user, time) ? usualMachines(world, user, 'WP_Spinning') : []
      : tendedAt(world, user, time).map(({ machine }) => machine)
    return machines.map(machine => ({ machineNo: plateOf(machine) }))
  },
})

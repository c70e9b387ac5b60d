import { readTime } from '../../clock'
import { isOperator } from '../../data/jobs'
import { endpoints, type SignedInCall } from '../../endpoints'
import type { World } from '../../world'
import { operatorOf, type Plate, platesBetween, platesIn, sidesIn } from '../../world/cotton/plates'
import { type Process, processes } from '../../world/machines/processes'
import { inTons, workDuring } from '../../world/output/days'
import { kgOf, type Run, runsOf } from '../../world/output/operators'
import { bagsIn } from '../../world/output/pieces'
import { millLedBy, viewOf } from '../../world/output/scope'
import { begunAmong, begunShifts, weigh, workingMachines } from '../../world/output/work'
import type { Factory } from '../../world/people/factories'
import { factoriesFor, type Person } from '../../world/people/people'
import { type Shift, shiftAt, shiftsOfDay } from '../../world/shifts/shifts'

/** The shifts that the request asks for. Midnight stands for the whole day: the two shifts that begin on it. */
const requestedShifts = ({ world, query: { workStartTime } }: SignedInCall) =>
  begunAmong(world, workStartTime?.endsWith(' 00:00:00') ? shiftsOfDay(workStartTime) : [shiftAt(world, readTime(workStartTime)).number])

/**
 * The shifts of the month in which the first of the given shifts began. A night shift belongs to the month in which
 * it begins.
 */
const monthOf = (world: World, [shift = shiftAt(world)]: readonly Shift[]) => begunShifts(world, shift.day.slice(0, 7))

const kgIn = (...args: Parameters<typeof workDuring>) => workDuring(...args).kg

/** Adds a row for 成纱入库, the yarn taken into stock. Its output is the weight of all packed yarn. */
const withIntake = (all: readonly Process[]) =>
  [...all.map(({ code, name }) => ({ code, name, of: code })), { code: 'finprod_in', name: '成纱入库', of: 'WP_Package' }]

/** The dust packed in some shifts and in their month: the number of bags, and the weight in kilograms. */
function dustRow(world: World, factory: Factory, shifts: readonly Shift[]) {
  const [now, month] = [shifts, monthOf(world, shifts)].map(some => some.flatMap(shift => bagsIn(world, factory, shift)))
  return {
    processName: 'WP_Auxiliary',
    shiftOutput: now!.length,
    monthOutput: month!.length,
    stationNum: workingMachines(world, factory, 'WP_Auxiliary').length,
    shiftPackingNum: now!.length,
    dayOutput: weigh(now!),
    monthPackingNum: month!.length,
    monthWeight: weigh(month!),
  }
}

/**
 * Whether a process reports how often its machines were loaded with cotton, instead of how much they produced. Only
 * bale pluckers do.
 */
const countsLoads = (processCode: string) => processCode === 'WP_BP'

function loadsOf(world: World, factory: Factory, shifts: readonly Shift[], isIncluded: (plate: Plate) => boolean = () => true) {
  const sides = sidesIn(world, factory)
  const [{ start }] = [...shifts, shiftAt(world)] as [Shift]
  const [from, to] = [0, 1].map(later => new Date(start.getFullYear(), start.getMonth() + later)) as [Date, Date]
  return {
    pluckerShiftCount: shifts.flatMap(shift => platesIn(world, sides, shift)).filter(isIncluded).length,
    pluckerMonthCount: platesBetween(world, sides, from, to).filter(isIncluded).length,
  }
}

function processRow(world: World, factory: Factory, processName: string, shifts: readonly Shift[]) {
  if (processName === 'WP_Auxiliary') return dustRow(world, factory, shifts)
  const stationNum = workingMachines(world, factory, processName).length
  if (countsLoads(processName)) return { processName, stationNum, ...loadsOf(world, factory, shifts) }
  return {
    processName,
    stationNum,
    shiftOutput: kgIn(world, factory, processName, shifts),
    monthOutput: kgIn(world, factory, processName, monthOf(world, shifts)),
  }
}

/**
 * An operator's output in some shifts and in their month, by process. Processes in which the operator worked in these
 * shifts come first.
 */
function ownRows(world: World, person: Person, shifts: readonly Shift[]) {
  const [now, month] = [shifts, monthOf(world, shifts)].map(some => some.flatMap(shift => runsOf(world, person, shift)))
  const of = (code: string) => (run: Run) => run.machine.process.code === code
  return [...new Set([...now!, ...month!].map(({ machine }) => machine.process.code))].map(code => {
    const running = now!.filter(of(code))
    if (countsLoads(code)) {
      const loads = loadsOf(world, person.factory, shifts, plate => operatorOf(world, plate) === person)
      return { processName: code, stationNum: running.length, ...loads }
    }
    return {
      processName: code,
      shiftOutput: running.length ? kgOf(running) : null,
      monthOutput: kgOf(month!.filter(of(code))),
      stationNum: running.length,
    }
  })
}

export default endpoints({
  'GET mesmultidata/output/{jobType}/day/get': call => {
    const { world, user } = call
    const shifts = requestedShifts(call)
    // Without a shift that has begun, the day has no figures yet.
    const withFigures = (all: readonly Process[]) => shifts.length ? withIntake(all) : []
    if (viewOf(user) === 'park') {
      const outputs = (code: string) =>
        factoriesFor(user)
          .filter(factory => workingMachines(world, factory, code).length)
          .map(factory => ({ factoryCode: factory.factoryCode, output: inTons(kgIn(world, factory, code, shifts)) }))
      return {
        processOutputs: withFigures(processes).map(({ code, name, of }) => ({
          processName: code,
          processDesc: name,
          factoryOutputs: outputs(of),
        })),
      }
    }
    const { factory, processes: all } = millLedBy(call)
    if (viewOf(user) === 'group') return processRow(world, factory, user.post.process, shifts)
    return {
      processOutputs: withFigures(all).map(({ code, name, of }) => ({
        processName: code,
        processDesc: name,
        output: kgIn(world, factory, of, shifts),
      })),
    }
  },

  'GET mesmultidata/output/{jobType}/day/list': call => {
    const { world, user } = call
    const shifts = requestedShifts(call)
    if (user.post.roleCode === 'LCDBG_USER') return [dustRow(world, user.factory, shifts)]
    if (isOperator(user)) return ownRows(world, user, shifts)
    const { factory, processes: all } = millLedBy(call)
    return viewOf(user) === 'mill' ? [dustRow(world, factory, shifts)] : all.map(({ code }) => processRow(world, factory, code, shifts))
  },
})

import { readTime } from '../clock'
import { rates } from '../data/rates'
import { endpoints } from '../endpoints'
import type { World } from '../world'
import { countBreaks } from './breaks'
import { plateOf, type Machine } from './machines'
import { shiftAt, type Shift } from './shifts'
import { tendedAt } from './tending'
import { workingMachines, workOf, type Work } from './work'

/** What a machine has done in a shift until now. */
interface Done extends Work {
  kgPerHour: number
  breaks: number
  /** How often it has stopped by itself. */
  stops: number
  /** How fast it is set; 100 is usual. */
  speed: number
  isOver: boolean
}

function doneBy(world: World, machine: Machine, shift: Shift): Done {
  const work = workOf(world, machine, shift)
  const { code } = machine.process
  const chance = world.random(`stops ${machine.machineId} ${shift.number}`)
  const stops = Array.from({ length: chance.whole(0, 12) }, () => shift.start.getTime() + chance.next() * (shift.end.getTime() - shift.start.getTime()))
  return {
    ...work,
    kgPerHour: rates[code]!.kg * work.efficiency / 100 / 12,
    breaks: code === 'WP_Spinning' ? countBreaks(world, machine, shift) : 0,
    stops: stops.filter(at => at <= world.now().getTime()).length,
    speed: world.random(`speed ${machine.machineId}`).whole(95, 105),
    isOver: shift.end <= world.now(),
  }
}

/** Kilograms after which a full can is changed, or the laps that are made or used up. */
const full = { can: 30, lap: 25, lapsOfComber: 200 }

const minutesUntil = (weight: number, { kg, kgPerHour, isOver }: Done) => isOver ? null : Math.ceil((weight - kg % weight) / kgPerHour * 60)

/** Which place a machine has among all of its process. */
type Place = (isBetter: (other: Done) => boolean) => number

/** What counts at the machines of a process beside their output and efficiency. */
const figures: Partial<Record<string, (done: Done, place: Place) => object>> = {
  // A plucker also runs while it waits for the line to take more cotton.
  WP_BP: ({ efficiency }) => ({ operationalRate: tenths((100 + efficiency) / 2) }),
  WP_Card: ({ speed, kgPerHour, stops }) => ({ speed, hourlyOutput: tenths(kgPerHour), breakStopCount: stops }),
  WP_Combing: done => ({
    speed: done.speed * 4,
    nextChangeConeTime: minutesUntil(full.can, done),
    nextChangeLapTime: minutesUntil(full.lapsOfComber, done),
  }),
  WP_Lap: ({ speed, kg, stops }) => ({ speed, changeLapTimes: Math.floor(kg / full.lap), stopCount: stops }),
  WP_Roving: ({ stops }) => ({ stopCount: stops }),
  WP_Spinning: ({ breaks }, place) => ({ breakCount: breaks, breakCountRank: place(other => other.breaks < breaks) }),
}

/** Some machines among all that work alike. Of a shift that lies ahead only the machines are known. */
function rowsOf(world: World, tended: readonly Machine[], working: readonly Machine[], shift: Shift) {
  const hasBegun = shift.start <= world.now()
  const all = new Map(hasBegun ? working.map(machine => [machine, doneBy(world, machine, shift)]) : [])
  const place: Place = isBetter => [...all.values()].filter(isBetter).length + 1

  return tended.map(machine => {
    const row = { machineCode: machine.machineCode, machineNum: plateOf(machine), machineProportion: 1 }
    const done = all.get(machine)
    if (!done) return row
    const { kg, efficiency } = done
    return { ...row, output: kg, avgEfficiency: efficiency, outputRank: place(other => other.kg > kg), ...figures[machine.process.code]?.(done, place) }
  })
}

export default endpoints({
  'GET mesmultidata/worktable/machines': ({ world, user, query }) => {
    const shift = shiftAt(world, readTime(query.workStartTime))
    const tended = tendedAt(world, user, shift.start)
    // Whoever tends machines has those of one process.
    return tended.slice(0, 1).map(({ process: { code }, factory }) =>
      ({ processName: code, machineDetails: rowsOf(world, tended, workingMachines(world, factory, code), shift) }))
  },
})

const tenths = (value: number) => Math.round(value * 10) / 10

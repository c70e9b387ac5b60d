/*
 * Shows users the machines they tend in a shift, grouped by process, with output, efficiency and
 * rank. The handler finds the bindings at the start of the shift, and rowsOf joins them with what
 * doneIn knows of the mill's working machines of that process. The table of figures then adds what
 * matters for the process.
 */
import { readTime } from '../clock'
import { endpoints } from '../endpoints'
import { tenths } from '../figures'
import type { World } from '../world'
import { doneIn, runningRate, type AllDone, type Done } from './machineShifts'
import { plateOf, type Machine } from './machines'
import { shiftAt, type Shift } from './shifts'
import { bindingsAt, type Binding } from './bindings'
import { workingMachines } from './work'

/** Kilograms after which a full can is changed, or the laps that are made or used up. */
const full = { can: 30, lap: 25, lapsOfComber: 200 }

/**
 * Takes what is left of the current can or lap at the present speed. With 100 kg done, cans of 30
 * and 20 kg an hour, 10 kg are in the can and 20 are missing, which takes 60 minutes. At an exact
 * multiple a whole new one is counted.
 */
const minutesUntil = (weight: number, { kg, kgPerHour, isOver }: Done) => isOver ? null : Math.ceil((weight - kg % weight) / kgPerHour * 60)

/** What counts at the machines of a process beside their output and efficiency. */
const figures: Partial<Record<string, (done: Done, place: AllDone['place']) => object>> = {
  WP_BP: done => ({ operationalRate: runningRate(done) }),
  WP_Card: ({ speed, kgPerHour, stops }) => ({ speed, hourlyOutput: tenths(kgPerHour), breakStopCount: stops }),
  WP_Combing: done => ({
    speed: done.speed,
    nextChangeConeTime: minutesUntil(full.can, done),
    nextChangeLapTime: minutesUntil(full.lapsOfComber, done),
  }),
  WP_Lap: ({ speed, kg, stops }) => ({ speed, changeLapTimes: Math.floor(kg / full.lap), stopCount: stops }),
  WP_Roving: ({ stops }) => ({ stopCount: stops }),
  // The test tells which machines are ahead, here those with fewer breaks; for output it is those
  // with more kilograms.
  WP_Spinning: ({ breaks }, place) => ({ breakCount: breaks, breakCountRank: place(other => other.breaks < breaks) }),
}

/** Some machines among all that work alike. Of a shift that lies ahead only the machines are known. */
function rowsOf(world: World, tended: readonly Binding[], working: readonly Machine[], shift: Shift) {
  // Ranks are taken among all working machines, not just the tended ones.
  const { of, place } = doneIn(world, shift.start <= world.now() ? working : [], shift)

  return tended.map(({ machine, share }) => {
    const row = { machineCode: machine.machineCode, machineNum: plateOf(machine), machineProportion: share }
    const done = of(machine)
    // Without results the row keeps only the machine's names and the user's share.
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

export default endpoints({
  'GET mesmultidata/worktable/machines': ({ world, user, query }) => {
    const shift = shiftAt(world, readTime(query.workStartTime))
    const tended = bindingsAt(world, user, shift.start)
    return [...new Set(tended.map(({ machine }) => machine.process.code))].map(code => {
      const own = tended.filter(({ machine }) => machine.process.code === code)
      return { processName: code, machineDetails: rowsOf(world, own, workingMachines(world, user.factory, code), shift) }
    })
  },
})

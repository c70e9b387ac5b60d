/*
 * Reports a mill's output for one month: a total for each process that has working machines, and a
 * row for each day for the process asked for. Both come from the shifts that have begun, summed by
 * the same helper, so days still ahead have no row.
 */
import { writeDay } from '../clock'
import { endpoints } from '../endpoints'
import { factoryAsked } from './people'
import { processes } from './processes'
import type { Shift } from './shifts'
import { begunShifts, sumOfWork, workIn, workingMachines } from './work'

/** A mill spins one yarn for some days, then the next. */
const varieties = ['JC 60S 集聚纺', 'JC 40S 紧密纺', 'JC 80S 集聚纺']
/**
 * Eighteen shifts in a row share a yarn: numbers 36 to 53 give 2 and so the third one, and 54
 * gives 3, which wraps round to the first.
 */
const varietyOf = (shift: Shift) => varieties[Math.floor(shift.number / 18) % varieties.length]!

export default endpoints({
  'GET mesmultidata/output/{jobType}/month/get': ({ world, user, query }) => {
    const factory = factoryAsked({ user, query })
    const shifts = begunShifts(world, query.yearMonth)
    const work = (processCode: string, some: readonly Shift[]) =>
      sumOfWork(some.map(shift => workIn(world, factory, processCode, shift)))

    return {
      processOutputs: processes
        .filter(({ code }) => workingMachines(world, factory, code).length)
        .map(({ code }) => ({ processName: code, output: work(code, shifts).kg })),

      details: [...new Set(shifts.map(({ start }) => writeDay(start)))].map(workDate => {
        // A shift belongs to the day on which it starts, even if it runs past midnight.
        const ofDay = shifts.filter(({ start }) => writeDay(start) === workDate)
        const [morning, evening] = ['早班', '晚班'].map(name => ofDay.filter(shift => shift.name === name))
        const { kg, efficiency } = work(query.wpProcessName!, ofDay)
        // The packed output is always that of WP_Package, whichever process the page asks for. The
        // day's first shift names the product; there is one, as the days are taken from the
        // shifts.
        return {
          workDate,
          productName: varietyOf(ofDay[0]!),
          whiteOutput: work(query.wpProcessName!, morning!).kg,
          // Today's may still lie ahead.
          nightOutput: evening!.length ? work(query.wpProcessName!, evening!).kg : null,
          finprodInNum: work('WP_Package', ofDay).kg,
          dayOutput: kg,
          avgRate: efficiency,
        }
      }),
    }
  },
})

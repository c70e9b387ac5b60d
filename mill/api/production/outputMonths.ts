import { endpoints, type SignedInCall } from '../../endpoints'
import { hundredths, tenths } from '../../figures'
import type { World } from '../../world'
import { byDay, inTons, meanTonsPerSpindles, spindlesIn, tonsPerSpindles, workDuring } from '../../world/output/days'
import { ledProcess, refuseOutput, viewOf } from '../../world/output/scope'
import { begunMonths, begunShifts, workingMachines } from '../../world/output/work'
import { yarnOf, yarnsIn } from '../../world/output/yarns'
import type { Factory } from '../../world/people/factories'
import { factoriesFor, requestedFactory } from '../../world/people/people'
import { worksIn } from '../../world/shifts/roster'
import type { Shift } from '../../world/shifts/shifts'

/** The output of a process in the two shifts of a day, 早班 and 晚班. Null for a shift that hasn't begun. */
const halves = (world: World, factory: Factory, code: string, shifts: readonly Shift[]) => {
  const [whiteOutput, nightOutput] = ['早班', '晚班'].map(name => {
    const half = shifts.filter(shift => shift.name === name)
    return half.length ? workDuring(world, factory, code, half).kg : null
  })
  return { whiteOutput, nightOutput }
}

/** The output of a mill in a month. `details` has a row for each day and yarn. */
function monthOfMill(call: SignedInCall) {
  const { world, query } = call
  const { factory, processes, code } = ledProcess(call)
  const shifts = begunShifts(world, query.yearMonth)
  return {
    processOutputs: processes.map(process => ({ processName: process.code, output: workDuring(world, factory, process.code, shifts).kg })),
    details: byDay(shifts).flatMap(([workDate, ofDay]) => {
      const halves = ofDay.map(shift => ({ shift, yarns: yarnsIn(world, factory, code, shift) }))
      return [...new Set(halves.flatMap(({ yarns }) => [...yarns.keys()]))].map(productName => {
        const same = halves.filter(({ yarns }) => yarns.has(productName))
        const kgOf = (name: string) => same.find(({ shift }) => shift.name === name)?.yarns.get(productName) ?? null
        const [whiteOutput, nightOutput] = [kgOf('早班'), kgOf('晚班')]
        const shifts = same.map(({ shift }) => shift)
        return {
          workDate,
          productName,
          whiteOutput,
          nightOutput,
          finprodInNum: workDuring(world, factory, 'WP_Package', shifts.filter(shift => yarnOf(factory, shift).name === productName)).kg,
          dayOutput: tenths((whiteOutput ?? 0) + (nightOutput ?? 0)),
          avgRate: workDuring(world, factory, code, shifts).efficiency,
        }
      })
    }),
  }
}

/** The output of a process in a month. `details` marks the shifts in which the user worked. */
function monthOfGroup(call: SignedInCall) {
  const { world, user, query } = call
  const { factory, code } = ledProcess(call)
  const shifts = begunShifts(world, query.yearMonth)
  const machines = workingMachines(world, factory, code).length
  const { kg } = workDuring(world, factory, code, shifts)
  // For the group leader of spinning, `avgOutput` is the output of a machine in the whole month. For other leaders it
  // is the output of a machine in one shift.
  const times = machines * (user.post.roleCode === 'XSZZ_USER' ? 1 : shifts.length)
  return {
    output: kg,
    totalStationNum: machines,
    avgOutput: times ? hundredths(kg / times) : null,
    details: byDay(shifts).map(([workDate, ofDay]) => {
      const own = ofDay.filter(shift => worksIn(world, user, shift))
      const { kg, efficiency } = workDuring(world, factory, code, own)
      return {
        workDate,
        ...halves(world, factory, code, ofDay),
        selfWhiteShift: own.some(({ name }) => name === '早班'),
        selfNightShift: own.some(({ name }) => name === '晚班'),
        selfGroupShift: own.length > 0,
        selfDayOutput: own.length ? kg : null,
        selfDayRate: own.length ? efficiency : null,
      }
    }),
  }
}

/** Tons of yarn that each mill of a park spun, in a month and on each of its days. */
function monthOfPark({ world, user, query }: SignedInCall) {
  const mills = factoriesFor(user)
  const days = byDay(begunShifts(world, query.yearMonth))
  const spun = (factory: Factory, shifts: readonly Shift[]) => inTons(workDuring(world, factory, 'WP_Spinning', shifts).kg)
  return {
    factoryOutputStat: mills.map(factory => ({
      factoryCode: factory.factoryCode,
      output: spun(factory, days.flatMap(([, shifts]) => shifts)),
      dayOutPut: meanTonsPerSpindles(world, factory, days),
    })),
    details: Object.fromEntries(days.map(day => [Number(day[0].slice(8)), Object.fromEntries(mills.map(factory =>
      [factory.factoryCode, { output: spun(factory, day[1]), dayOutPut: tonsPerSpindles(world, factory, day) }]))])),
  }
}

export default endpoints({
  'GET mesmultidata/output/{jobType}/month/get': call => {
    const view = viewOf(call.user)
    if (view === 'park') return monthOfPark(call)
    return view === 'mill' ? monthOfMill(call) : monthOfGroup(call)
  },

  'GET mesmultidata/output/{jobType}/month/list': call => {
    const { world, query } = call
    const { factory, code } = ledProcess(call)
    return begunMonths(world, query.year).map(yearMonth => {
      const { kg, efficiency } = workDuring(world, factory, code, begunShifts(world, yearMonth))
      return { yearMonth, output: kg, avgRate: efficiency, avgStationNum: workingMachines(world, factory, code).length }
    })
  },

  /** The output of one mill on each day of a month. Only the leader of a park may read it. */
  'GET mesmultidata/output/outPutDopttsList': ({ world, user, query }) => {
    if (viewOf(user) !== 'park') refuseOutput()
    const factory = requestedFactory({ user, query })
    return byDay(begunShifts(world, query.yearMonth)).map(day => ({
      workDate: day[0],
      doptts: tonsPerSpindles(world, factory, day),
      posCount: spindlesIn(world, factory),
      output: inTons(workDuring(world, factory, 'WP_Spinning', day[1]).kg),
    }))
  },
})

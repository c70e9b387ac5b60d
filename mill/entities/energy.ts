import { writeDay } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { factoryAsked } from './people'
import type { Factory } from './places'
import type { Shift } from './shifts'
import { begunShifts, sumOfWork, workIn } from './work'

/** What uses power, by the number that requests name it with. */
const categories = [
  { number: 1, field: 'wpWindingCount', processes: ['WP_Winding'] },
  { number: 2, field: 'wpSpinningCount', processes: ['WP_Spinning'] },
  { number: 3, field: 'wpRovingCount', processes: ['WP_Roving'] },
  { number: 4, field: 'wpEndDrawCount', processes: ['WP_EndDraw'] },
  { number: 5, field: 'wpPreDrawCount', processes: ['WP_PreDraw'] },
  { number: 6, field: 'wpCardCount', processes: ['WP_Card'] },
  { number: 7, field: 'wpBlCount', processes: ['WP_BL'] },
  { number: 8, field: 'wpTailCount', processes: ['WP_TailYarn'] },
  { number: 9, field: 'wpAirCount', processes: ['WP_AirConditioner'] },
  { number: 10, field: 'wpCompressorCount', processes: ['WP_Compressor'] },
  { number: 0, field: 'wpPackage', processes: ['WP_Package'] },
  { number: 11, field: 'wpOtherCount', processes: ['WP_BP', 'WP_Lap', 'WP_Combing', 'WP_Auxiliary', 'WP_TopRoller'] },
]

/** What all machines of a mill have used in some shifts, in kilowatt hours. */
export const powerOf = (world: World, factory: Factory, shifts: readonly Shift[]) =>
  sumOfWork(categories.flatMap(({ processes }) => processes.flatMap(code => shifts.map(shift => workIn(world, factory, code, shift))))).kWh

/** What some processes have done in each shift of a month, newest first. */
function shiftWorks({ world, user, query }: SignedInCall, processCodes: readonly string[]) {
  const factory = factoryAsked({ user, query })
  return begunShifts(world, query.yearMonth)
    .map(shift => ({ shift, work: sumOfWork(processCodes.map(code => workIn(world, factory, code, shift))) }))
}

export default endpoints({
  'GET mesmultidata/worktable/{jobType}/shiftPowerStatistics': call =>
    Object.fromEntries(categories.map(({ field, processes }) => [field, sumOfWork(shiftWorks(call, processes).map(({ work }) => work)).kWh])),

  'GET mesmultidata/worktable/{jobType}/shiftPowerDetailList': call => {
    const category = categories.find(({ number }) => String(number) === call.query.processType)
    const yarn = shiftWorks(call, ['WP_Spinning'])
    return category && shiftWorks(call, category.processes).map(({ shift, work }, place) => {
      const tons = yarn[place]!.work.kg / 1000
      return {
        date: writeDay(shift.start),
        shift: shift.name,
        power: work.kWh,
        powerPerTon: tons ? Math.round(work.kWh / tons * 10) / 10 : null,
        prdValue: Math.round(tons * 100) / 100,
      }
    })
  },
})

/*
 * Answers the phone's questions about packed yarn and packed dust, for the mill of whoever asks.
 * Each answer first settles its shifts, either those of a month that have begun or the one at a
 * given time, then fetches the pieces of these shifts and shapes them into rows. Yarn comes
 * through packsIn and dust through bagsIn, and the two are not mixed in one answer. Nothing is
 * kept here between calls.
 */
import { readTime, writeDay, writeTime } from '../clock'
import { endpoints } from '../endpoints'
import { byDay, inTons } from './output/days'
import { runsOf } from './output/operators'
import { bagsIn, packsIn } from './output/pieces'
import { yarnOf } from './output/yarns'
import { shiftAt } from './shifts'
import { begunShifts, weigh } from './work'

export default endpoints({
  /** The yarn that was packed in each shift. What a packer has packed himself stands apart and bears his number. */
  'GET mesmultidata/output/monthPackingList': ({ world, user, query }) => begunShifts(world, query.yearMonth).flatMap(shift => {
    // The machines the user ran in this shift. They decide which packs count as his own.
    const own = runsOf(world, user, shift).map(({ machine }) => machine)
    const packs = packsIn(world, user.factory, shift)
    const { lot, tube } = yarnOf(user.factory, shift)
    // Two passes over the same packs: with the work code come those from his own machines, with
    // undefined all the others. Of 10 packs with 4 from his machines, one row has 4 and his
    // number, the other 6 and none. A pass that finds no packs leaves no row.
    return [user.workCode, undefined].map(jobNum => {
      const some = packs.filter(({ machine }) => own.includes(machine) === !!jobNum)
      return {
        planStartTime: writeDay(shift.start),
        shiftName: shift.name,
        lotName: lot,
        tubeColor: tube,
        packageCounts: some.length,
        packWeights: weigh(some),
        jobNum,
      }
    }).filter(({ packageCounts }) => packageCounts > 0)
  }),

  'GET mesmultidata/output/packingWeightTop30': ({ world, user, query }) => {
    const lightest = query.type === '2'
    return packsIn(world, user.factory, shiftAt(world, readTime(query.workStartTime)))
      .sort((one, other) => lightest ? one.kg - other.kg : other.kg - one.kg)
      .slice(0, 30)
      .map(({ kg, at }) => ({ packWeights: kg, packTime: writeTime(at) }))
  },

  /** The dust that was packed on each day, in tons. */
  'GET mesmultidata/output/monthPackingSummary': ({ world, user, query }) =>
    byDay(begunShifts(world, query.yearMonth)).map(([day, shifts]) => {
      // A shift that is not among the begun ones leaves start, count and tons undefined, while one
      // that has begun without any bags has a count of 0.
      const half = (name: string) => {
        const shift = shifts.find(one => one.name === name)
        const bags = shift && bagsIn(world, user.factory, shift)
        return { start: shift && writeTime(shift.start), count: bags?.length, tons: bags && inTons(weigh(bags)) }
      }
      const [early, night] = [half('早班'), half('晚班')]
      return {
        planStartTime: day, earlyPlanStartTimeX: early.start, earlyPackageCounts: early.count,
        earlyPackWeights: early.tons, nightPlanStartTimeX: night.start, nightPackageCounts: night.count,
        nightPackWeights: night.tons,
      }
    }),

  /** Each bag of dust of a shift, the newest first, in tons. */
  'GET mesmultidata/output/shiftPackingProductList': ({ world, user, query }) =>
    bagsIn(world, user.factory, shiftAt(world, readTime(query.planStartTimeX)))
      .sort((one, other) => other.at.getTime() - one.at.getTime())
      .map(({ kg, at, waste }) => ({
        productName: waste.name,
        lotName: `${waste.code[0]}${writeDay(at).slice(2).replaceAll('-', '')}`,
        packageCounts: 1,
        packWeights: inTons(kg),
        uploadTime: writeTime(at),
      })),
})

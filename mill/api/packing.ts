import { latestFirst, writeDay, writeTime } from '../clock'
import { endpoints } from '../endpoints'
import { byDay, type Day, inTons } from '../world/output/days'
import { runsOf } from '../world/output/operators'
import { bagsIn, packsIn, wastes } from '../world/output/pieces'
import { refuseOutput, viewOf } from '../world/output/scope'
import { begunShifts, type Piece, weigh } from '../world/output/work'
import { yarnOf } from '../world/output/yarns'
import { requestedFactory } from '../world/people/people'
import { requestedShift } from '../world/shifts/shifts'

const tons = (some: readonly Piece[]) => inTons(weigh(some))

/**
 * Sums the weight of packs or bags, separately for each product and workshop. Packing machine 3 stands in the second
 * workshop.
 */
function sumPieces<Made extends Piece & { machine: { machineNo: string } }>(
  [day]: Day,
  all: readonly Made[],
  nameOf: (piece: Made) => string,
) {
  const workshopOf = ({ machine }: Made) => (machine.machineNo === '3' ? '二车间' : '一车间')
  const kinds = [...new Set(all.map(piece => `${nameOf(piece)}|${workshopOf(piece)}`))]
  return kinds.map(kind => {
    const same = all.filter(piece => `${nameOf(piece)}|${workshopOf(piece)}` === kind)
    return {
      dbizdate: day,
      nnum: tons(same),
      secondNnum: tons(same.filter(({ isDowngraded }) => isDowngraded)),
      cmaterialvidName: nameOf(same[0]!),
      cbodywarehouseidName: workshopOf(same[0]!),
    }
  })
}

export default endpoints({
  /** Tons of yarn and waste that were packed for the warehouse in a month. `details` lists the days for the requested product. */
  'GET mesmultidata/output/{jobType}/monthFinprodIn/get': ({ world, user, query }) => {
    if (!['park', 'mill'].includes(viewOf(user) ?? '')) refuseOutput()
    const factory = requestedFactory({ user, query })
    const days = byDay(begunShifts(world, query.yearMonth)).map(day => ({
      day,
      packs: day[1].flatMap(shift => packsIn(world, factory, shift)),
      bags: day[1].flatMap(shift => bagsIn(world, factory, shift)),
    }))
    const bagsOf = (code: string, of = days) => of.flatMap(({ bags }) => bags.filter(({ waste }) => waste.code === code))
    return {
      processOutputs: [
        { suppliesCode: 'Cotton', output: tons(days.flatMap(({ packs }) => packs)) },
        ...wastes.map(({ code }) => ({ suppliesCode: code, output: tons(bagsOf(code)) })),
      ],
      details: days.flatMap(one => query.suppliesName === 'Cotton'
        ? sumPieces(one.day, one.packs, ({ shift }) => yarnOf(factory, shift).name)
        : sumPieces(one.day, bagsOf(query.suppliesName ?? '', [one]), ({ waste }) => waste.name)),
      wasteDetails: days.map(one => ({
        dbizdate: one.day[0],
        // The response fields are named after the codes of the wastes, but begin with a small letter: "WindTight"
        // becomes `windTight`.
        ...Object.fromEntries(wastes.map(({ code }) => [code[0]!.toLowerCase() + code.slice(1), tons(bagsOf(code, [one]))])),
      })),
    }
  },

  /**
   * The yarn packed in each shift of a month. Packs from the user's own machines have a separate row, which holds the
   * user's work number.
   */
  'GET mesmultidata/output/monthPackingList': ({ world, user, query }) => begunShifts(world, query.yearMonth).flatMap(shift => {
    const own = runsOf(world, user, shift).map(({ machine }) => machine)
    const packs = packsIn(world, user.factory, shift)
    const { lot, tube } = yarnOf(user.factory, shift)
    return [user.workCode, undefined].map(jobNum => {
      const some = packs.filter(({ machine }) => own.includes(machine) === !!jobNum)
      return {
        planStartTime: shift.day,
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
    return packsIn(world, user.factory, requestedShift({ world, query }))
      .sort((one, other) => lightest ? one.kg - other.kg : other.kg - one.kg)
      .slice(0, 30)
      .map(({ kg, at }) => ({ packWeights: kg, packTime: writeTime(at) }))
  },

  /** Bags and tons of dust packed in the two shifts of each day. */
  'GET mesmultidata/output/monthPackingSummary': ({ world, user, query }) =>
    byDay(begunShifts(world, query.yearMonth)).map(([day, shifts]) => {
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

  /** The bags of dust packed in a shift, newest first. Their weights are in tons. */
  'GET mesmultidata/output/shiftPackingProductList': ({ world, user, query }) =>
    bagsIn(world, user.factory, requestedShift({ world, query }))
      .sort(latestFirst(({ at }) => at))
      .map(({ kg, at, waste }) => ({
        productName: waste.name,
        lotName: `${waste.code[0]}${writeDay(at).slice(2).replaceAll('-', '')}`,
        packageCounts: 1,
        packWeights: inTons(kg),
        uploadTime: writeTime(at),
      })),
})

/*
 * Adds up what reaches the warehouse in a month, yarn as packs and waste as bags. The handler
 * gathers the pieces of each day once, then derives the monthly totals, the entries of the
 * material asked for and a daily table of wastes from them.
 */
import { endpoints } from '../endpoints'
import { byDay, inTons, type Day } from './output/days'
import { bagsIn, packsIn, wastes } from './output/pieces'
import { refuseOutput, viewOf } from './output/scope'
import { yarnOf } from './output/yarns'
import { factoryAsked } from './people'
import { begunShifts, weigh, type Piece } from './work'

const tons = (some: readonly Piece[]) => inTons(weigh(some))

/** Pieces by their yarn or waste, and by the workshop that made them: its third machine stands in another hall. */
function entriesOf<Made extends Piece & { machine: { machineNo: string } }>(
  [day]: Day,
  all: readonly Made[],
  nameOf: (piece: Made) => string,
) {
  const workshopOf = ({ machine }: Made) => (machine.machineNo === '3' ? '二车间' : '一车间')
  // Only pairs that occur become entries, so each has at least one piece to take its names from.
  // Two yarns from both workshops give four entries, and a day without pieces gives none.
  const kinds = [...new Set(all.map(piece => `${nameOf(piece)}|${workshopOf(piece)}`))]
  return kinds.map(kind => {
    const same = all.filter(piece => `${nameOf(piece)}|${workshopOf(piece)}` === kind)
    // The second figure is part of the first: 10 tons with 2 downgraded give 10 and 2.
    return {
      dbizdate: day,
      nnum: tons(same),
      secondNnum: tons(same.filter(({ downgraded }) => downgraded)),
      cmaterialvidName: nameOf(same[0]!),
      cbodywarehouseidName: workshopOf(same[0]!),
    }
  })
}

export default endpoints({
  /** What the warehouse has taken in each day of a month, in tons: yarn, or one of the wastes. */
  'GET mesmultidata/output/{jobType}/monthFinprodIn/get': ({ world, user, query }) => {
    // A user without a view is refused as well.
    if (!['park', 'mill'].includes(viewOf(user) ?? '')) refuseOutput()
    const factory = factoryAsked({ user, query })
    const days = byDay(begunShifts(world, query.yearMonth)).map(day => ({
      day,
      packs: day[1].flatMap(shift => packsIn(world, factory, shift)),
      bags: day[1].flatMap(shift => bagsIn(world, factory, shift)),
    }))
    // Covers the whole month unless a list of days is given; the details and the daily table pass
    // a single one.
    const bagsOf = (code: string, of = days) => of.flatMap(({ bags }) => bags.filter(({ waste }) => waste.code === code))
    // The name asked for affects only the details; totals and daily wastes are the same for any.
    return {
      processOutputs: [
        { suppliesCode: 'Cotton', output: tons(days.flatMap(({ packs }) => packs)) },
        ...wastes.map(({ code }) => ({ suppliesCode: code, output: tons(bagsOf(code)) })),
      ],
      details: days.flatMap(one => query.suppliesName === 'Cotton'
        ? entriesOf(one.day, one.packs, ({ shift }) => yarnOf(factory, shift).name)
        : entriesOf(one.day, bagsOf(query.suppliesName ?? '', [one]), ({ waste }) => waste.name)),
      wasteDetails: days.map(one => ({
        dbizdate: one.day[0],
        // "WindTight" goes by the name windTight there.
        ...Object.fromEntries(wastes.map(({ code }) => [code[0]!.toLowerCase() + code.slice(1), tons(bagsOf(code, [one]))])),
      })),
    }
  },
})

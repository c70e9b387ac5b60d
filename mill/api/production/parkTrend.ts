/*
 * Compares the mills of a park over a span of days, either with one set of figures per mill or
 * with a line of daily values per figure. Both handlers turn the request into days, let `millsOf`
 * check the user and choose the mills, and pass each mill to `figuresOf`. The first handler passes
 * all the days at once, the second one day at a time, so both rest on the same formulas.
 */
import { endpoints, type SignedInCall } from '../../endpoints'
import { hundredths } from '../../figures'
import type { World } from '../../world'
import { daysBetween, perTonOfYarn, powerOfAll } from '../../world/energy/categories'
import { type Day, meanTonsPerSpindles, spindlesIn, workDuring } from '../../world/output/days'
import { packsIn } from '../../world/output/pieces'
import { refuseOutput, viewOf } from '../../world/output/scope'
import { weigh } from '../../world/output/work'
import type { Factory } from '../../world/people/factories'
import { factoriesFor, people } from '../../world/people/people'
import { scoreOf } from '../../world/quality/tests'

const requestedDays = ({ world, query: { startDate, endDate } }: SignedInCall) => daysBetween(world, startDate, endDate, 366)

/** The figures by which the leader of a park compares the mills: output, power, downgraded yarn and quality on some days. */
function figuresOf(world: World, factory: Factory, days: readonly Day[]) {
  // The mean per day needs the grouping by day, so `days` is kept beside this flat list, which
  // serves the other figures.
  const shifts = days.flatMap(([, ofDay]) => ofDay)
  // The weight comes in kilograms and is rounded only when it is returned: 12,344 kg is 12.344
  // tons and is shown as 12.34.
  const tons = workDuring(world, factory, 'WP_Spinning', shifts).kg / 1000
  const downgraded = shifts.flatMap(shift => packsIn(world, factory, shift)).filter(pack => pack.isDowngraded)
  return {
    proValue: hundredths(tons),
    dayProValue: meanTonsPerSpindles(world, factory, days),
    electricValue: perTonOfYarn(world, factory, powerOfAll(world, factory, shifts), shifts),
    downGradeProValue: hundredths(weigh(downgraded) / 1000),
    qualityScore: scoreOf(world, factory, shifts),
  }
}

/**
 * The staff of a mill for every 10,000 spindles, leaving out people with a parkwide post. For
 * example, 150 people on 60,000 spindles give 25. It takes no days, so it appears in the list but
 * has no daily line.
 */
const workersPerSpindles = (world: World, factory: Factory) =>
  hundredths(
    (people(world).filter(person => person.factory === factory && !person.post.isParkwide).length / spindlesIn(world, factory)) * 10_000,
  )

const millsOf = ({ user }: SignedInCall) => viewOf(user) === 'park' ? factoriesFor(user) : refuseOutput()

export default endpoints({
  'GET mesmultidata/output/{jobType}/production/list': call => {
    const days = requestedDays(call)
    return millsOf(call).map(factory => ({
      factoryName: factory.factoryName,
      ...figuresOf(call.world, factory, days),
      workValue: workersPerSpindles(call.world, factory),
    }))
  },

  'GET mesmultidata/output/{jobType}/production/listAnalysis': call => {
    const days = requestedDays(call)
    return millsOf(call).map(factory => {
      // A list with a single day makes each figure cover that day alone. The rows are worked out
      // once, and the five lines below pick their values from them.
      const figures = days.map(day => ({ workDate: day[0], ...figuresOf(call.world, factory, [day]) }))
      const line = (figure: 'proValue' | 'dayProValue' | 'electricValue' | 'downGradeProValue' | 'qualityScore') =>
        figures.map(one => ({ workDate: one.workDate, value: one[figure] }))
      return {
        factoryName: factory.factoryName,
        proValue: line('proValue'),
        dayProValue: line('dayProValue'),
        electricValue: line('electricValue'),
        downGradeProValue: line('downGradeProValue'),
        qualityScore: line('qualityScore'),
      }
    })
  },
})

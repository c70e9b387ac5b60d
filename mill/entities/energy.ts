/*
 * Works out how much electricity a mill has used, split by category, for a shift, a day, a month
 * or a run of days. Handlers settle the mill and the list of shifts, then hand both to powerIn for
 * one category or powerOfAll for the total; nothing is stored here. The shares of a month and of a
 * day both come from sharesIn, while the trend charts take their formulas from the table of
 * curves.
 */
import { HOUR, readTime, writeDay } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { hundredths } from '../figures'
import { categories, categoryOf, daysBetween, perTonOfYarn, powerIn, powerOfAll } from './energy/categories'
import { workDuring } from './output/days'
import { viewOf } from './output/scope'
import { factoriesFor, factoryAsked } from './people'
import { shiftAt, shiftsOfDay, type Shift } from './shifts'
import { begun, begunShifts } from './work'

/** What share each category has of the power of some shifts, in percent. */
function sharesIn(call: SignedInCall, shifts: readonly Shift[]) {
  const factory = factoryAsked(call)
  const totalPower = powerOfAll(call.world, factory, shifts)
  return {
    totalPower,
    details: categories.map(category => {
      const power = powerIn(call.world, factory, category, shifts)
      // Without any power the rate is 0, as dividing by the total would give NaN. With 250 of 1000
      // it is 25.
      return { name: category.name, power, rate: totalPower ? hundredths(power / totalPower * 100) : 0 }
    }),
  }
}

/** The curves of a mill under the names of their charts, and what they show of some shifts. */
const curves: Record<string, (kWh: (number?: number) => number, perTon: (kWh: number) => number | null) => number | null> = {
  // In ten thousands, so 250,000 becomes 25; the curves of single categories further down stay
  // undivided.
  耗电趋势: kWh => kWh() / 10_000,
  吨纱耗电趋势: (kWh, perTon) => perTon(kWh()),
  // The number is a category's code, which powerTrends looks up with categoryOf and doesn't check,
  // so a curve may only name codes that exist there.
  细纱机耗电趋势: kWh => kWh(2),
  络筒机耗电趋势: kWh => kWh(1),
  空调耗电趋势: kWh => kWh(9),
  空压机耗电趋势: kWh => kWh(10),
}

export default endpoints({
  'GET mesmultidata/worktable/{jobType}/shiftPowerStatistics': call => {
    const [factory, shifts] = [factoryAsked(call), begunShifts(call.world, call.query.yearMonth)]
    return Object.fromEntries(categories.map(category => [category.fields.month, powerIn(call.world, factory, category, shifts)]))
  },

  'GET mesmultidata/worktable/{jobType}/shiftPowerDetailList': call => {
    const category = categoryOf(call.query.processType)
    const factory = factoryAsked(call)
    // A process type without a category ends here, before any shift is looked at.
    return category && begunShifts(call.world, call.query.yearMonth).map(shift => {
      const power = powerIn(call.world, factory, category, [shift])
      return {
        date: writeDay(shift.start),
        shift: shift.name,
        power,
        powerPerTon: perTonOfYarn(call.world, factory, power, [shift]),
        prdValue: hundredths(workDuring(call.world, factory, 'WP_Spinning', [shift]).kg / 1000),
      }
    })
  },

  /** What each category has used in a shift: a record for each mill of a park, for others that of their own. */
  'GET mesmultidata/worktable/{jobType}/powerStatistics': call => {
    const { world, user, query } = call
    const shift = shiftAt(world, readTime(query.workStartTime))
    const mills = viewOf(user) === 'park' ? factoriesFor(user) : [factoryAsked(call)]
    // The keys come from fields.shift here but from fields.month in the monthly statistics, so a
    // category needs both names.
    return mills.map(factory => ({
      factoryCode: factory.factoryCode,
      ...Object.fromEntries(categories.map(category => [category.fields.shift, powerIn(world, factory, category, [shift])])),
    }))
  },

  'GET mesmultidata/worktable/{jobType}/monthPowerRate': call => sharesIn(call, begunShifts(call.world, call.query.yearMonth)),

  'GET mesmultidata/worktable/{jobType}/dayPowerRate': call => sharesIn(call, begun(call.world, shiftsOfDay(call.query.workDate ?? ''))),

  'GET mesmultidata/worktable/{jobType}/powerTrends': call => {
    const { world, query } = call
    const factory = factoryAsked(call)
    const days = daysBetween(world, query.startDate, query.endDate, 62)
    // Each curve gets two functions bound to the shifts of one day: the first gives the total when
    // called without a number, the second may give null, which is passed on as the value of that
    // day.
    return Object.entries(curves).map(([name, valueOf]) => ({
      name,
      factoryName: factory.factoryName,
      dateList: days.map(([day]) => day),
      values: days.map(([, shifts]) => valueOf(
        number => number === undefined ? powerOfAll(world, factory, shifts) : powerIn(world, factory, categoryOf(String(number))!, shifts),
        kWh => perTonOfYarn(world, factory, kWh, shifts))),
    }))
  },

  /** The seven days up to yesterday, in ten thousands of kilowatt hours. */
  'GET mesmultidata/power/{jobType}/sevenDaysTrend': call => {
    const { world, query } = call
    const category = categoryOf(query.processType)
    const today = shiftAt(world, world.now(), 'day').start.getTime()
    // Counts back from the start of the current day shift, not from this moment. If that is on the
    // 10th, the range asked for below runs from the 3rd to the 9th.
    const dayBefore = (days: number) => writeDay(new Date(today - days * 24 * HOUR))
    // An unknown category leaves no days, so the lookup of values below never runs without one.
    const days = category ? daysBetween(world, dayBefore(7), dayBefore(1), 7) : []
    return {
      dateList: days.map(([day]) => day),
      values: days.map(([, shifts]) => powerIn(world, factoryAsked(call), category!, shifts) / 10_000),
    }
  },
})

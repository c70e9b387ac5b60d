import { readTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { hundredths, tenths } from '../figures'
import type { World } from '../world'
import { kgOf, rankedWith, runsOf } from '../world/output/operators'
import { begunMonths, begunShifts, piecesOf } from '../world/output/work'
import { lastPaidMonth, payIn, paymentOf, totalsOf } from '../world/pay/monthPay'
import { rewardsOf } from '../world/pay/rewards'
import { payOn, type ShiftPay, sumOf } from '../world/pay/shiftPay'
import { avatarOf, type Person, rankMates } from '../world/people/people'
import { ownShiftAt } from '../world/shifts/roster'
import { groupName, type Shift, shiftAt } from '../world/shifts/shifts'

const monthOf = ({ day }: Shift) => day.slice(0, 7)

const payRow = ({ shift, attendance, wage, meal, night, machines }: ShiftPay) => ({
  workDate: shift.day,
  shift: shift.name,
  shiftGroup: groupName(shift),
  attendStatus: attendance,
  dayIncome: wage,
  mealAllowance: meal,
  nightShiftAllowance: night,
  stationNum: machines,
})

/**
 * The user's pay in each month of a year, newest first. For a month that was already paid, the response holds the
 * deductions in place of the single shifts.
 */
const yearOf = ({ world, user, query }: SignedInCall, withPlanned: boolean) => begunMonths(world, query.year)
  .filter(yearMonth => yearMonth >= user.hired.slice(0, 7))
  .map(yearMonth => {
    const { shifts, full, seniority, gross } = payIn(world, user, yearMonth, withPlanned)
    const payment = yearMonth <= lastPaidMonth(world) ? paymentOf(gross) : undefined
    return {
      yearMonth,
      monthIncome: gross,
      workAgeIncome: seniority,
      fullIncome: full,
      monthRealIncome: payment?.realIncome,
      monthRealIncomeDetail: payment,
      dayIncomeDetails: payment ? [] : shifts.map(payRow),
    }
  })

/**
 * The net pay of the last paid month, and the month itself as a number from 1 to 12. Undefined for a person who was
 * hired later.
 */
function lastPayment(world: World, person: Person, withPlanned: boolean) {
  const yearMonth = lastPaidMonth(world)
  return yearMonth < person.hired.slice(0, 7) ? undefined
    : { income: paymentOf(payIn(world, person, yearMonth, withPlanned).gross).realIncome, month: Number(yearMonth.slice(5)) }
}

/** The user's rewards (`type` 0) or deductions in a month. */
const rewards = ({ world, user, query: { yearMonth = '', type } }: SignedInCall) =>
  rewardsOf(world, user, yearMonth)
    .filter(({ amount }) => (type === '0' ? amount > 0 : amount < 0))
    .map(({ shift, amount, reason }) => ({
      workDate: shift.day,
      shift: shift.name,
      [type === '0' ? 'reward' : 'punishment']: amount,
      reason,
    }))

/** A person's pay for a shift, including rewards and deductions. */
function incomeOf(world: World, person: Person, shift: Shift) {
  const { day } = shift
  const pay = payOn(world, person, day)
  const extra = rewardsOf(world, person, day.slice(0, 7)).filter(reward => reward.shift.number === shift.number)
  return pay ? hundredths(extra.reduce((sum, { amount }) => sum + amount, sumOf(pay))) : 0
}

/** Ranks the user's colleagues by their income in the shift at a time. */
const rankedIn = (world: World, user: Person, time: Date) => rankMates(world, user, person => {
  const shift = ownShiftAt(world, person, time)
  return shift && shift.start <= world.now() ? incomeOf(world, person, shift) : 0
})

/** The user's output in a shift and in its month. Empty for users who ran no machines in that month. */
function outputOf(world: World, user: Person, shift: Shift) {
  const [runs, month] = [
    runsOf(world, user, shift),
    begunShifts(world, monthOf(shift))
      .map(one => runsOf(world, user, one))
      .filter(({ length }) => length),
  ]
  if (!runs.length && !month.length) return {}
  return {
    dayOutput: kgOf(runs),
    monthOutput: kgOf(month.flat()),
    stationNum: tenths(month.flat().length / month.length),
    dayOutputRank: rankedWith(world, user, [shift]).find(({ person }) => person === user)?.rank,
    shiftPackingNum: runs
      .filter(({ machine }) => machine.process.code === 'WP_Package')
      .reduce((sum, { machine }) => sum + piecesOf(world, machine, shift).length, 0),
  }
}

/** All these endpoints return the user's own pay. The `{jobType}` in a path makes no difference. */
export default endpoints({
  'GET mesmultidata/income/day/get': ({ world, user, query }) => {
    const time = readTime(query.workStartTime)
    const shift = ownShiftAt(world, user, time)
    const yearMonth = monthOf(shiftAt(world, time, user.post.shift))
    const paid = lastPayment(world, user, false)
    return {
      ...shift && {
        dayIncome: incomeOf(world, user, shift),
        dayIncomeRank: rankedIn(world, user, time).find(({ person }) => person === user)?.rank,
        inShift: shift.end > world.now(),
        ...outputOf(world, user, shift),
      },
      ...totalsOf(world, user, yearMonth),
      monthIncome: payIn(world, user, yearMonth).gross,
      lastMonthIncome: paid?.income,
      lastActualIncomeMonth: paid?.month,
    }
  },

  'GET mesmultidata/income/{jobType}/month/current': ({ world, user, query }) => {
    const { gross, reward, punishment } = payIn(world, user, monthOf(shiftAt(world, readTime(query.workStartTime), user.post.shift)), true)
    const paid = lastPayment(world, user, true)
    return { income: gross, lastMonthActIncome: paid?.income, lastActualIncomeMonth: paid?.month, reward, punishment }
  },

  'GET mesmultidata/income/month/list': call => yearOf(call, false),
  'GET mesmultidata/income/{jobType}/year': call => yearOf(call, true),

  'GET mesmultidata/income/month/reward/list': rewards,
  'GET mesmultidata/income/{jobType}/reward': rewards,

  // The ten people with the user's post and mill who earned most in a month or a shift. The response leaves out their
  // incomes.
  'GET mesmultidata/income/rank/list': ({ world, user, query: { yearMonth, workStartTime } }) =>
    (yearMonth ? rankMates(world, user, person => payIn(world, person, yearMonth).gross) : rankedIn(world, user, readTime(workStartTime)))
      .slice(0, 10).map(({ rank, person }) => ({ rank, avatar: avatarOf(person), jobName: person.name })),
})

import { writeDay } from '../../clock'
import { deductions, wages } from '../../data/wages'
import { hundredths, sum } from '../../figures'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { daysOfMonth } from '../shifts/roster'
import { rewardsOf } from './rewards'
import { payOn, sumOf, type ShiftPay } from './shiftPay'

const monthsBetween = (from: string, to: string) => {
  const [[year, month], [otherYear, otherMonth]] = [from, to].map(text => text.split('-').map(Number)) as [
    [number, number],
    [number, number],
  ]
  return (otherYear - year) * 12 + otherMonth - month
}

/** Returns the month that is `months` before the given one. */
function monthBefore(yearMonth: string, months = 1) {
  const [year, month] = yearMonth.split('-').map(Number) as [number, number]
  return writeDay(new Date(year, month - 1 - months, 1)).slice(0, 7)
}

/** The last month whose wages were paid. Wages are paid on the 15th of the next month. */
export function lastPaidMonth(world: World) {
  const today = writeDay(world.now())
  return monthBefore(today.slice(0, 7), Number(today.slice(8)) < 15 ? 2 : 1)
}

/** A person's seniority bonus in a month. It is first paid in the month after a full year of service. */
const seniorityIn = ({ hired }: Person, yearMonth: string) =>
  wages.seniority[Math.min(wages.seniority.length - 1, Math.max(0, Math.floor((monthsBetween(hired, yearMonth) - 1) / 12)))]!

export function totalsOf(world: World, person: Person, yearMonth: string) {
  const amounts = rewardsOf(world, person, yearMonth).map(({ amount }) => amount)
  return { reward: sum(amounts, amount => Math.max(amount, 0)), punishment: sum(amounts, amount => Math.max(-amount, 0)) }
}

/**
 * A person's pay for a month that was already paid. It is stored when it is first read, so that a late correction doesn't
 * change an amount that somebody has seen.
 */
const payOfPaidMonth = defineEntity((world, person: Person, yearMonth: string) => computePay(world, person, yearMonth, true))

/** A person's pay for a month. It covers the shifts that have begun or, with `withPlanned`, all shifts of the month. */
export const payIn = (world: World, person: Person, yearMonth: string, withPlanned = false) =>
  yearMonth > lastPaidMonth(world) ? computePay(world, person, yearMonth, withPlanned) : payOfPaidMonth(world, person, yearMonth)

function computePay(world: World, person: Person, yearMonth: string, withPlanned: boolean) {
  const shifts = daysOfMonth(yearMonth).flatMap((day): ShiftPay[] => {
    const pay = payOn(world, person, day)
    return pay && (withPlanned || pay.shift.start <= world.now()) ? [pay] : []
  }).reverse()
  const hasMissed = shifts.some(({ attendance }) => attendance.some(code => code >= 7))
  const full = shifts.length && !hasMissed ? wages.fullAttendance : 0
  const seniority = shifts.length ? seniorityIn(person, yearMonth) : 0
  const { reward, punishment } = totalsOf(world, person, yearMonth)
  const gross = hundredths(sum(shifts, sumOf) + full + seniority + reward - punishment)
  return { yearMonth, shifts, full, seniority, reward, punishment, gross }
}

/** The net pay that remains of a month's gross pay, and the deductions. */
export function paymentOf(gross: number) {
  const [socialInsurance, providentFund] = [hundredths(gross * deductions.socialInsurance), hundredths(gross * deductions.providentFund)]
  const tax = hundredths(Math.max(0, gross - socialInsurance - providentFund - deductions.untaxed) * deductions.tax)
  return { shouldIncome: gross, socialInsurance, providentFund, tax, realIncome: hundredths(gross - socialInsurance - providentFund - tax) }
}

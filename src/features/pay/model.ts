import { amount, dateOnly, listOf, monthDigits, number, oneOrMoreOf, orElse, record, text, textOrEmpty, type Amount, type Read } from '@/core'
import type { Badge } from '@/kit'
import { phrase, t, type TextKey } from '@/texts'

const readIncomeShift = record({
  workDate: orElse(dateOnly, ''),
  shift: text,
  shiftGroup: text,
  attendStatus: oneOrMoreOf(number),
  dayIncome: amount,
  mealAllowance: amount,
  nightShiftAllowance: amount,
  stationNum: number,
})
export type IncomeShift = Read<typeof readIncomeShift>

const readStatement = record({ shouldIncome: amount, socialInsurance: amount, providentFund: amount, tax: amount, realIncome: amount })
export type Statement = Read<typeof readStatement>

/** The pay of a month, estimated or paid. */
export const readIncomeMonth = record({
  yearMonth: textOrEmpty,
  monthIncome: amount,
  monthRealIncome: amount,
  /** The bonuses for years of service, and for a month without absence. */
  workAgeIncome: amount,
  fullIncome: amount,
  /** The shifts of the month, newest first. Missing once the month is paid. */
  dayIncomeDetails: listOf(readIncomeShift),
  monthRealIncomeDetail: readStatement,
})
export type IncomeMonth = Read<typeof readIncomeMonth>

export type RewardType = 'reward' | 'punishment'

export const readRewardEntry = record({
  workDate: orElse(dateOnly, ''),
  shift: text,
  reward: amount,
  /** The deductions. The back end may send them with a minus sign. */
  punishment: amount,
  reason: text,
})
export type RewardEntry = Read<typeof readRewardEntry>

/** Removes the sign of a deduction. Words in place of an amount stay. */
export const deducted = (amount: Amount | undefined) => typeof amount === 'number' ? Math.abs(amount) : amount

/** Returns the amount for which an entry stands in the list of rewards or of deductions. An entry may have both amounts. */
export const amountIn = (entry: RewardEntry, type: RewardType) => type === 'reward' ? entry.reward : deducted(entry.punishment)

/**
 * Returns the month of a payment, such as "2025-06". Some back ends send only its number, without the year: in January,
 * 12 stands for December of the year before.
 */
export function paidMonth(month: string | undefined, day: string) {
  const [year, present] = day.split('-').map(Number) as [number, number]
  const paid = Number(monthDigits(month))
  const paidYear = /^\d{4}/.exec(month ?? '')?.[0] ?? (paid > present ? year - 1 : year)
  return paid > 0 && paid <= 12 ? `${paidYear}-${String(paid).padStart(2, '0')}` : undefined
}

/** Whether the pay of the month is still an estimate. Only then the record lists the single shifts. */
export const isEstimated = ({ dayIncomeDetails }: IncomeMonth) => !!dayIncomeDetails?.length

type Half = 'pay.morning' | 'pay.afternoon'

const [late, early, leave, absent] = [
  ['home_module.late', 'waiting'], ['home_module.early', 'alarm'], ['home_module.askForLeave', 'waiting'], ['home_module.absent', 'alarm'],
] as const satisfies [TextKey, Badge['tone']][]

/** The meaning of the codes of attendance. Code 0, a normal shift, has no entry. */
const attendance: Partial<Record<number, readonly [typeof late | typeof early | typeof leave | typeof absent, Half?]>> = {
  1: [late], 2: [early],
  3: [late, 'pay.morning'], 4: [early, 'pay.morning'], 5: [late, 'pay.afternoon'], 6: [early, 'pay.afternoon'],
  7: [absent],
  8: [leave, 'pay.morning'], 9: [leave, 'pay.afternoon'], 10: [leave],
  11: [absent, 'pay.morning'], 12: [absent, 'pay.afternoon'], 13: [absent],
}

const codesOf = ({ attendStatus }: IncomeShift) => attendStatus ?? []

export function attendanceBadges(row: IncomeShift, hasHalfDays: boolean): Badge[] {
  const badges = codesOf(row).flatMap((code): Badge[] => {
    const known = attendance[code]
    if (!known) return []
    const [[word, tone], half] = known
    return [{ text: hasHalfDays && half ? phrase(t(half), t(word)) : t(word), tone }]
  })
  return badges.filter(({ text }, place) => badges.findIndex(other => other.text === text) === place)
}

export const isAbsent = (row: IncomeShift) => codesOf(row).some(code => attendance[code]?.[0] === absent)

import { amount, apiGet, flag, listOf, listOrEmpty, number, record, sumOf, text, type Amount, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import { families } from './families'
import { amountIn, deducted, paidMonth, readIncomeMonth, readRewardEntry, type RewardEntry, type RewardType } from './model'
import type { PayKind } from './routes'

const income = (name: string) => `mesmultidata/income/${name}`

/** The pay of a month. Amounts that the back end doesn't know are missing. */
export interface MonthPay {
  /** The month, such as "2025-06". */
  yearMonth: string
  estimate?: Amount
  /** The amount of the last payment, and the month for which it was paid. */
  paid?: Amount
  paidMonth?: string
  reward: Amount
  punishment: Amount
}

const readReply = record({ lastActualIncomeMonth: text, reward: amount, punishment: amount })

const common = ({ planStartTime }: ShiftParams, reply: Read<typeof readReply> | undefined) => ({
  yearMonth: planStartTime.slice(0, 7),
  paidMonth: paidMonth(reply?.lastActualIncomeMonth, planStartTime),
  reward: reply?.reward ?? 0,
  punishment: deducted(reply?.punishment) ?? 0,
})

const readShiftReply = record({
  ...readReply.fields,
  monthIncome: amount,
  lastMonthIncome: amount,
  dayIncome: amount,
  dayIncomeRank: number,
  /** Whether the shift is still running. */
  inShift: flag,
  /** The output of the shift and of the month in kilograms. */
  dayOutput: number,
  monthOutput: number,
  dayOutputRank: number,
  /** The average number of machines that the user tended in a shift of the month. */
  stationNum: number,
  shiftPackingNum: number,
})
/** The estimated pay of a shift and of its month, with the output. */
export type ShiftPay = MonthPay & Read<typeof readShiftReply>

export async function getShiftPay(shift: ShiftParams): Promise<ShiftPay> {
  const reply = await apiGet({ url: income('day/get'), params: { workStartTime: shift.planStartTimeX } }, readShiftReply)
  return { ...reply, ...common(shift, reply), estimate: reply?.monthIncome, paid: reply?.lastMonthIncome }
}

export async function getMonthPay(shift: ShiftParams): Promise<MonthPay> {
  const reply = await apiGet({
    url: income('{jobType}/month/current'),
    params: { workStartTime: shift.planStartTimeX },
  }, record({ ...readReply.fields, income: amount, lastMonthActIncome: amount }))
  return { ...common(shift, reply), estimate: reply?.income, paid: reply?.lastMonthActIncome }
}

/** Returns the pay of a year, month by month, the newest first. */
export const getYear = ({ by, year }: { by: PayKind, year: string }) =>
  apiGet({ url: income(families[by].requests.year), params: { year } }, listOrEmpty(readIncomeMonth))

export const getMonth = async ({ by, yearMonth }: { by: PayKind, yearMonth: string }) =>
  (await getYear({ by, year: yearMonth.slice(0, 4) })).find(month => month.yearMonth === yearMonth) ?? null

export async function getRewards({ by, type, yearMonth }: { by: PayKind, type: RewardType, yearMonth: string }): Promise<RewardEntry[]> {
  const params = { yearMonth, type: type === 'reward' ? 0 : 1 }
  return await apiGet({ url: income(families[by].requests.rewards), params }, listOf(readRewardEntry)) ?? []
}

/** Returns the rewards of a month minus its deductions. */
export async function getExtra(of: { by: PayKind, yearMonth: string }) {
  const [rewards, deductions] = await Promise.all((['reward', 'punishment'] as const).map(async type =>
    sumOf(await getRewards({ ...of, type }), entry => number(amountIn(entry, type)))))
  return rewards! - deductions!
}

/** Returns the workers in the user's post who have earned most in a shift or a month. */
export const getRanking = async (of: { workStartTime: string } | { yearMonth: string }) =>
  (await apiGet({ url: income('rank/list'), params: of }, listOrEmpty(record({ rank: number, avatar: text, jobName: text }))))
    .map(({ rank, avatar, jobName }) => ({ rank, avatar, name: jobName }))

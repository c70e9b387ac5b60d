import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'
import { families } from './families'
import { paidMonth, type IncomeMonth, type RewardEntry, type RewardType } from './model'
import type { PayKind } from './routes'

const income = (name: string) => `mesmultidata/income/${name}`

/** Amounts of the month of a shift. What the back end doesn't know of is missing. */
export interface MonthPay {
  /** "2025-06" */
  yearMonth: string
  estimate?: number | null
  /** What came to the account last, and for which month. */
  paid?: number | null
  paidMonth?: string
  reward: number
  punishment: number
}

interface Reply {
  lastActualIncomeMonth?: number | string | null
  reward?: number | null
  punishment?: number | null
}

const common = ({ planStartTime }: ShiftParams, reply: Reply | null) => ({
  yearMonth: planStartTime.slice(0, 7),
  paidMonth: paidMonth(reply?.lastActualIncomeMonth, planStartTime),
  reward: reply?.reward ?? 0,
  punishment: Math.abs(reply?.punishment ?? 0),
})

/** What a shift has brought, and what came out at the machines. */
export interface ShiftPay extends MonthPay {
  dayIncome?: number | null
  dayIncomeRank?: number | null
  /** The shift is running. */
  inShift?: boolean
  /** In kilograms. */
  dayOutput?: number | null
  monthOutput?: number | null
  dayOutputRank?: number | null
  /** Machines tended, on average of the month. */
  stationNum?: number | null
  shiftPackingNum?: number | null
}

type ShiftReply = Reply & Omit<ShiftPay, keyof MonthPay> & { monthIncome?: number | null, lastMonthIncome?: number | null }

export async function getShiftPay(shift: ShiftParams): Promise<ShiftPay> {
  const reply = await apiGet<ShiftReply | null>({ url: income('day/get'), params: { workStartTime: shift.planStartTimeX } })
  return { ...reply, ...common(shift, reply), estimate: reply?.monthIncome, paid: reply?.lastMonthIncome }
}

export async function getMonthPay(shift: ShiftParams): Promise<MonthPay> {
  const reply = await apiGet<Reply & { income?: number | null, lastMonthActIncome?: number | null } | null>(
    { url: income('{jobType}/month/current'), params: { workStartTime: shift.planStartTimeX } })
  return { ...common(shift, reply), estimate: reply?.income, paid: reply?.lastMonthActIncome }
}

/** The months of a year, newest first. */
export const getYear = async ({ by, year }: { by: PayKind, year: string }) =>
  await apiGet<IncomeMonth[] | null>({ url: income(families[by].requests.year), params: { year } }) ?? []

export const getMonth = async ({ by, yearMonth }: { by: PayKind, yearMonth: string }) =>
  (await getYear({ by, year: yearMonth.slice(0, 4) })).find(month => month.yearMonth === yearMonth) ?? null

/** The rewards of a month, or its deductions. */
export async function getRewards({ by, type, yearMonth }: { by: PayKind, type: RewardType, yearMonth: string }): Promise<RewardEntry[]> {
  const reply = await apiGet<RewardEntry[] | { details?: RewardEntry[] | null } | null>({
    url: income(families[by].requests.rewards),
    params: { yearMonth, type: type === 'reward' ? 0 : 1 },
  })
  return (Array.isArray(reply) ? reply : reply?.details) ?? []
}

/** What the rewards and deductions of a month come to. */
export async function getExtra(of: { by: PayKind, yearMonth: string }) {
  const entries = (await Promise.all((['reward', 'punishment'] as const).map(type => getRewards({ ...of, type })))).flat()
  return entries.reduce((sum, { reward, punishment }) => sum + (reward ?? 0) - Math.abs(punishment ?? 0), 0)
}

/** The best of the user's post in a shift or month. */
export const getRanking = async (of: { workStartTime: string } | { yearMonth: string }) =>
  (await apiGet<{ rank?: number, avatar?: string, jobName?: string }[] | null>({ url: income('rank/list'), params: of }) ?? [])
    .map(({ rank, avatar, jobName }) => ({ rank, avatar, name: jobName }))

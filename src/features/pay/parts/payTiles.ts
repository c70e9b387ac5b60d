import { formatCurrency, navigateTo, unitOf, type Amount } from '@/core'
import type { Tile } from '@/kit'
import { t, type TextKey } from '@/texts'
import type { MonthPay } from '../api'
import { families } from '../families'
import type { RewardType } from '../model'
import { pagesOf, type PayKind } from '../routes'

interface Options {
  by: PayKind
  /** Whether the amounts are masked, so that bystanders can't read them. */
  hidden?: boolean
}

/** Returns tiles with the estimated pay, the last payment, the rewards and the deductions. A tap on a tile opens the details. */
export function payTiles(pay: MonthPay | null, { by, hidden = false }: Options): Tile[] {
  const { history, rewards } = pagesOf[by]
  const { words, hidesRewards } = families[by]
  const { yearMonth, paidMonth } = pay ?? {}
  const tile = (label: string, amount: Amount | undefined, tap: () => void, isHidden = hidden): Tile => ({
    label,
    value: amount == null ? null : isHidden ? '****' : formatCurrency(amount),
    unit: unitOf(amount),
    usual: '4,000.00',
    tap,
  })
  const extra = (type: RewardType, label: TextKey) =>
    tile(t(label), pay?.[type], () => navigateTo(rewards, { type, yearMonth }), hidden && hidesRewards)
  return [
    tile(t(words.estimate), pay?.estimate,
      () => navigateTo(history, { type: 'monthIncome', yearMonth })),
    tile(paidMonth ? t('pay.paidFor', { month: Number(paidMonth.slice(5)) }) : t('home_module.lastActualSalary'), pay?.paid,
      () => navigateTo(history, { type: 'lastMonthIncome', yearMonth: paidMonth ?? yearMonth })),
    extra('reward', 'home_module.monthlyReward'),
    extra('punishment', 'home_module.monthlyPunishment'),
  ]
}

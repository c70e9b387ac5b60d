import { definePage } from '@/core'

/** Whether the pay pages show the pay by shift, as for workers, or by month, as for leaders. */
export type PayKind = 'shift' | 'month'

const payPages = (by: PayKind, folder: string) => ({
  /** The query key `type` "monthIncome" opens the shifts of a month, any other value the months of a year. */
  history: definePage<'type' | 'yearMonth'>(`${folder}/salaryHistory`, {
    title: 'salary_module.salaryHistory',
    load: () => import('./pages/SalaryHistory.vue'),
    props: { by },
  }),
  month: definePage<'yearMonth'>(`${folder}/monthlySalary`, {
    title: 'salary_module.salaryHistory',
    load: () => import('./pages/MonthlySalary.vue'),
    props: { by },
  }),
  statement: definePage<'yearMonth'>(`${folder}/monthRealIncome`, {
    title: 'salary_module.salaryDetail',
    load: () => import('./pages/MonthRealIncome.vue'),
    props: { by },
  }),
  /** The query key `type` is "reward" or "punishment". */
  rewards: definePage<'type' | 'yearMonth'>(`${folder}/rewardPunishment`, {
    title: 'salary_module.disciplinaryQualityDeduction',
    load: () => import('./pages/RewardPunishment.vue'),
    props: { by },
  }),
})

export const pagesOf = { shift: payPages('shift', 'mod/salary'), month: payPages('month', 'mod/salary/WXG') }

export const salaryRank = definePage('mod/salary/salaryRank', {
  title: 'salary_module.salaryRankStatistics',
  load: () => import('./pages/SalaryRank.vue'),
})

/**
 * Pages with further functions for leaders. At present these are only the pages about their own pay; the page of park
 * managers is empty.
 */
const moreOperation = (role: string, hasPay = true) => definePage(`mod/${role}/more/moreOperation`, {
  title: 'more_module.moreOperation',
  load: () => import('./pages/MoreOperation.vue'),
  props: { hasPay },
})

export const groupLeadersMore = moreOperation('XSZZ')
export const shiftLeadersMore = moreOperation('YZBZ')
export const foremensMore = moreOperation('WXGDZ')
export const parkManagersMore = moreOperation('YQZ', false)

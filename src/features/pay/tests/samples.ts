/*
 * Maps page paths to the user who opens the page and, where needed, the query it is opened with.
 */
import type { Samples } from '../../../../tests/pages'

const month = (yearMonth: string) => ({ yearMonth })

/**
 * Four pages occur both directly under `mod/salary` and under `WXG`, with different users. Where
 * they take a `type`, the two entries use different values, such as 'punishment' and 'reward', so
 * that both variants are opened.
 */
export default {
  'mod/salary/salaryHistory': { user: 'xsdcg', query: { type: 'monthIncome' } },
  'mod/salary/monthlySalary': { user: 'zldcg', query: month('2025-06') },
  'mod/salary/monthRealIncome': { user: 'xsdcg', query: month('2025-05') },
  'mod/salary/rewardPunishment': { user: 'btdcg', query: { type: 'punishment' } },
  'mod/salary/WXG/salaryHistory': { user: 'xswxg', query: { type: 'lastMonthIncome' } },
  'mod/salary/WXG/monthlySalary': { user: 'xswxg', query: month('2025-06') },
  'mod/salary/WXG/monthRealIncome': { user: 'xskcg', query: month('2025-05') },
  'mod/salary/WXG/rewardPunishment': { user: 'xswxg', query: { type: 'reward' } },
  'mod/salary/salaryRank': { user: 'xsdcg' },
  'mod/XSZZ/more/moreOperation': { user: 'xszz' },
  'mod/YZBZ/more/moreOperation': { user: 'yzbz' },
  'mod/WXGDZ/more/moreOperation': { user: 'xsgdz' },
  'mod/YQZ/more/moreOperation': { user: 'yqz' },
} satisfies Samples

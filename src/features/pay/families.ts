import { groupLeaders, type RoleCode } from '@/core'
import type { TextKey } from '@/texts'
import { pagesOf, type PayKind } from './routes'

/** Differences between pay by shift and pay by month. Leaders are paid by month. */
interface Family {
  pages: (typeof pagesOf)[PayKind]
  /** Paths below `mesmultidata/income/`. */
  requests: { year: string, rewards: string }
  /** Texts for a month that isn't paid yet: on cards, above its shifts, in the year, and a note about it. */
  words: { estimate: TextKey, title: TextKey, inYear: TextKey, note: TextKey }
  /** Whether attendance distinguishes mornings and afternoons. */
  hasHalfDays: boolean
  /** Whether rewards are hidden together with the pay. */
  hidesRewards: boolean
  /** The roles that see each column of a month's shifts. */
  columns: Record<'shiftGroup' | 'dayIncome' | 'stationNum', 'all' | readonly RoleCode[]>
}

export const families: Record<PayKind, Family> = {
  shift: {
    pages: pagesOf.shift,
    requests: { year: 'month/list', rewards: 'month/reward/list' },
    words: {
      estimate: 'home_module.monthlyFullAttendanceEstimate',
      title: 'salary_module.salaryHistory',
      inYear: 'salary_module.fullAttendanceEstimate',
      note: 'salary_module.fullAttendanceEstimateReference',
    },
    hasHalfDays: false,
    hidesRewards: false,
    columns: { shiftGroup: 'all', dayIncome: 'all', stationNum: 'all' },
  },
  month: {
    pages: pagesOf.month,
    requests: { year: '{jobType}/year', rewards: '{jobType}/reward' },
    words: {
      estimate: 'home_module.fullAttendanceSalary',
      title: 'home_module.fullAttendanceSalary',
      inYear: 'pay.fullEstimate',
      note: 'salary_module.fullAttendanceDisclaimer',
    },
    hasHalfDays: true,
    hidesRewards: true,
    columns: {
      shiftGroup: [...groupLeaders, 'XSWXDZ_USER', 'XSGDZ_USER', 'SYSZZ_USER'],
      dayIncome: [],
      stationNum: ['XSWXG_USER', 'QSLWXG_USER'],
    },
  },
}

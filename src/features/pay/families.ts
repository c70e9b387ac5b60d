import { groupLeaders, type RoleCode } from '@/core'
import type { TextKey } from '@/texts'
import { pagesOf, type PayKind } from './routes'

/** What differs between those who are paid by the shift and those who are paid by the month, or lead. */
interface Family {
  pages: (typeof pagesOf)[PayKind]
  /** Under `mesmultidata/income/`. */
  requests: { year: string, rewards: string }
  /** What a month that isn't paid yet is called: on cards, above its shifts, in a year, and what to think of it there. */
  words: { estimate: TextKey, title: TextKey, inYear: TextKey, note: TextKey }
  /** Attendance tells mornings from afternoons. */
  hasHalfDays: boolean
  /** Rewards are covered with the pay. */
  hidesRewards: boolean
  /** Who reads these columns of a month's shifts. */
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

import { groupLeaders, type RoleCode } from '@/core'
import type { TextKey } from '@/texts'
import type { PayKind } from './routes'

/** The differences between the pay pages by shift, for workers, and those by month, for leaders. */
interface Family {
  /** Paths below `mesmultidata/income/`. */
  requests: { year: string, rewards: string }
  /** The texts for a month that isn't paid yet: on cards, above its shifts, in the list of the year, and in a note. */
  words: { estimate: TextKey, title: TextKey, inYear: TextKey, note: TextKey }
  /** Whether the attendance of a day distinguishes morning and afternoon. */
  hasHalfDays: boolean
  /** Whether a user who hides the pay also hides the rewards and the deductions. */
  hidesRewards: boolean
  /** The roles that see each of these columns in the list of a month's shifts. */
  columns: Record<'shiftGroup' | 'dayIncome' | 'stationNum', 'all' | readonly RoleCode[]>
}

export const families: Record<PayKind, Family> = {
  shift: {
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

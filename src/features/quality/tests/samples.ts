/*
 * Names a user for each quality page; the two pages about a single machine also get a query, one
 * with `machineName` and the other with `machineNo`.
 */
import type { Samples } from '../../../../tests/pages'

const shiftSchedule = '2025-06-17 22:00:00'

export default {
  'mod/quality/qualityTrend': { user: 'qsljl' },
  'mod/quality/qualityCount': { user: 'yqz' },
  'mod/quality/qualityDetail': { user: 'zlcoach', query: { machineName: '7', field: 'YF', shiftSchedule } },
  'mod/quality/qualityDetailLuo': { user: 'zlcoach', query: { machineNo: '7', shiftSchedule } },
  'mod/qualityRoving/qualityTrend': { user: 'bccoach' },
  'mod/qualityRoving/qualityCount': { user: 'bccoach' },
  'mod/SYY/qualityReport': { user: 'syy' },
} satisfies Samples

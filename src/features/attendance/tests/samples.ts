/*
 * Pairs the paths of check-in and staff pages with a test user and, for two of them, a query.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/checkin/clockIn': { user: 'yzbz', query: { adjustment: 'true' } },
  'mod/checkin/staffAttendance': { user: 'yycz', query: { status: 'late' } },
  'mod/TJWY/staffInfo': { user: 'tjwy' },
  'mod/checkin/WXG/checkinHistoryTransfer': { user: 'xswxg' },
  'mod/checkin/WXG/checkinHistoryDay': { user: 'xskcg' },
} satisfies Samples

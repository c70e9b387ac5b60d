/*
 * Names a user for each page of the machine log, and computes the statistics' query from the
 * world's shift.
 */
import { writeTime } from '@mill/clock'
import { shiftAt } from '@mill/world/shifts/shifts'
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/alarm/alarmHistoryList': { user: 'qhdcg' },
  'mod/alarm/alarmHistoryStatistics': { user: 'xswxg', query: world => ({ planStartTimeX: writeTime(shiftAt(world).start) }) },
  'mod/rovingBreak/more': { user: 'csdcg' },
} satisfies Samples

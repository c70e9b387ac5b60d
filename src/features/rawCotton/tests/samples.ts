/*
 * Lists, by page path, the user who opens each cotton page in the tests and the query that the
 * page needs.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/cottonPlate/more': { user: 'qhdcg' },
  'mod/cottonPlate/detail': { user: 'yycz', query: { id: '10020101-BP-001-40514-0' } },
  'mod/QSLZZ/plate/shiftPlateStats': { user: 'qslzz' },
  'mod/QSLZZ/plate/monthPlateStats': { user: 'qslzz' },
  'mod/QSLZZ/plate/cottonPickingMachines': { user: 'qslzz', query: { viewType: '1', processName: 'WP_BP' } },
} satisfies Samples

/*
 * Lists a user and, where needed, a query for opening each page of this feature. The keys repeat
 * the paths in routes.ts and have to change with them.
 */
import type { Samples } from '../../../../tests/pages'

/**
 * Shared by the pages of a shift, which take it as `currentShift`, and those of a product, which
 * take it as `shift` beside the product's `name`.
 */
const shift = '2025-06-17 22:00:00'

/**
 * `satisfies` checks the entries against Samples but keeps their exact keys in the type.
 */
export default {
  'mod/production/monthPackingList': { user: 'cpdbg' },
  'mod/ZLZZ/production/monthPackingList': { user: 'zlzz' },
  'mod/production/packingWeightRanking': { user: 'cpdbg', query: { type: '2' } },
  'mod/LCDBG/production/monthPackingStats': { user: 'lcdbg' },
  'mod/LCDBG/production/shiftPackingStats': { user: 'lcdbg', query: { currentShift: shift } },
  'mod/LCDBG/production/packingDetail': { user: 'lcdbg', query: { name: '回丝', shift } },
  'mod/QSLJL/production/monthPackingStats': { user: 'qsljl' },
  'mod/QSLJL/production/shiftPackingStats': { user: 'qsljl', query: { currentShift: shift } },
  'mod/QSLJL/production/packingDetail': { user: 'qsljl', query: { name: '回丝', shift } },
  'mod/ZLZZ/production/auxiliaryMonthPackingStats': { user: 'qslzz' },
  'mod/ZLZZ/production/auxiliaryShiftPackingStats': { user: 'qslzz', query: { currentShift: shift } },
  'mod/ZLZZ/production/auxiliaryPackingDetail': { user: 'qslzz', query: { name: '回丝', shift } },
  'mod/YZBZ/production/yarnInStock': { user: 'yzbz' },
  'mod/SYZG/production/yarnInStock': { user: 'syzg' },
  'mod/YQZ/production/wasteList': { user: 'yqz' },
} satisfies Samples

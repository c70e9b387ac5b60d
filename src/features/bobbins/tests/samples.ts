/*
 * Names a user and a shift start for opening the tail-yarn page.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/BTS/output/windingOutputList': { user: 'cxldd', query: { shiftStartTime: '2025-06-17 22:00:00' } },
} satisfies Samples

/*
 * Names the user for both spindle pages, and the shift start for the history.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/ZLDCG/single/singleAbnormalList': { user: 'zldcg' },
  'mod/ZLDCG/single/singleAbnormalHistory': { user: 'zldcg', query: { planStartTimeX: '2025-06-17 22:00:00' } },
} satisfies Samples

/*
 * Tells the page tests which user opens each settings page.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/settings/settings': { user: 'xswxg' },
  'mod/settings/bioSettings': { user: 'xswxg' },
} satisfies Samples

/*
 * Names the user who opens the fault report in page tests.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/report/faultReport': { user: 'xsdcg' },
} satisfies Samples

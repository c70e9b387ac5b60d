/*
 * Names the user with whom the feedback history page is opened.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/feedback/feedbackHistory': { user: 'support_admin' },
} satisfies Samples

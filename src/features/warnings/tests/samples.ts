/*
 * Maps the two detail pages to sample users.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/warning/detail': { user: 'yqz' },
  'mod/pushingWarning/detail': { user: 'zltsg' },
} satisfies Samples

import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/login': {},
  'mod/main/me': { user: 'xswxg' },
  'mod/account/changePassword': { user: 'xswxg' },
} satisfies Samples

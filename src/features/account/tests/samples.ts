import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/login': {},
  'mod/agreement/user': {},
  'mod/agreement/privacy': {},
  'mod/main/me': { user: 'xswxg' },
  'mod/account/changePassword': { user: 'xswxg' },
} satisfies Samples

/*
 * Lists the account pages with the user and query they are opened with; the entries without a user
 * are pages that are open without a login.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/login': {},
  'mod/agreement/user': {},
  'mod/agreement/privacy': {},
  'mod/account/forgetPassword': { query: { phone: '13812345678' } },
  'mod/auth/sso': {},
  'mod/main/me': { user: 'xswxg' },
  'mod/account/changePassword': { user: 'xswxg' },
  'mod/account/accountLevel': { user: 'xswxg' },
  'mod/account/accountLevelDetail': { user: 'xswxg' },
  'mod/account/accountLevelRule': { user: 'xswxg' },
} satisfies Samples

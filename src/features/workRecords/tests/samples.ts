/*
 * Names the user with whom the tests open each work record page.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/scwng/dailyWorkRecordList': { user: 'yzbz' },
  'mod/scwng/submitDailyWorkRecord': { user: 'scwng' },
} satisfies Samples

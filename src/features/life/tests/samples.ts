/*
 * Names the user with whom each of these pages is opened.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/mylife/logisticsStaffContact': { user: 'xswxg' },
  'mod/mylife/recharge': { user: 'xswxg' },
  'mod/account/accountRoomKey': { user: 'sczg' },
} satisfies Samples

/*
 * Gives each page path of the team routes a user to open it as. `satisfies` checks the entries but
 * keeps the exact paths in the type.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/XSZZ/leader/staffList': { user: 'xszz' },
  'mod/YZBZ/leader/staffList': { user: 'yzbz' },
  'mod/YYCZ/leader/staffList': { user: 'yycz' },
  'mod/KCDZ/leader/staffList': { user: 'xskczz' },
  'mod/TJWY/staffList': { user: 'tjwy' },
  'mod/XSZZ/leader/rewardPunishmentStaff': { user: 'xszz' },
  'mod/YZBZ/leader/rewardPunishmentStaff': { user: 'yzbz' },
  'mod/WXGDZ/leader/rewardPunishmentStaff': { user: 'xsgdz' },
} satisfies Samples

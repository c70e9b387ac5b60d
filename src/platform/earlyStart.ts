// The names that the app shares with the script in index.html, which runs before the app (scripts/first-page.ts). The
// build reads this module, too, so it can't import others.

/** The names under which the phone stores what this script needs. */
export const storedForStart = { language: 'currentLang', session: 'zel-session-state', next: 'zel-next-start' }

/** The requests that this script sends. */
export const earlyRequests = {
  user: 'admin/user/info',
  ownShifts: 'mesmultidata/ZelShiftSchedule/hisToTodaylist',
  plannedShifts: 'mesmultidata/ZelShiftSchedule/currentMonthPastList',
}

/** The activities that earn growth points. `most` is the maximum number of points per day. */
export const growthKinds = [
  { kind: 'workDays', title: 'account.workHours', done: 'account.workDays', standard: 'account.workHoursStandard', most: 1.5 },
  { kind: 'logins', title: 'account.loginCount', done: 'account.loginTimes', standard: 'account.loginCountStandard', most: 1 },
  { kind: 'posts', title: 'account.videoPost', done: 'account.videoPostTimes', standard: 'account.videoPostStandard', most: 10 },
  {
    kind: 'remarks',
    title: 'account.commentFeedback',
    done: 'account.commentTimes',
    standard: 'account.commentFeedbackStandard',
    most: 0.5,
  },
] as const

export type GrowthKind = typeof growthKinds[number]['kind']

/** The names of the growth levels, beginning with level 1. */
export const levelNames = [
  'account.bronze',
  'account.silver',
  'account.gold',
  'account.platinum',
  'account.diamond',
  'account.supremeStar',
] as const

/** Adds points, which have one decimal. The sum is rounded, since 0.1 + 0.2 isn't exactly 0.3. */
export const sumPoints = (points: readonly number[]) => Math.round(points.reduce((sum, some) => sum + some, 0) * 10) / 10

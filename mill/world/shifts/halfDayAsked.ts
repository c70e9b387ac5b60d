import { readTime } from '../../clock'
import type { SignedInCall } from '../../endpoints'
import { shiftAt } from './shifts'

/** Day people who look at half days, as their pages offer them; the others mean the whole day that begins then. */
const readHalfDays = ['YQZ_USER', 'YYCZ_USER', 'SCZG_USER', 'XSGDZ_USER']

export const halfDayAsked = ({ world, user: { post }, query }: SignedInCall) =>
  shiftAt(
    world,
    query.workStartTime ? readTime(query.workStartTime) : world.now(),
    readHalfDays.includes(post.roleCode) ? 'groups' : post.shift,
  )

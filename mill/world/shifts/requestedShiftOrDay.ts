import { readTime } from '../../clock'
import type { SignedInCall } from '../../endpoints'
import { shiftAt } from './shifts'

/** Day workers whose pages offer half days. For others the time means the whole day that begins then. */
const rolesWithHalfDays = ['YQZ_USER', 'YYCZ_USER', 'SCZG_USER', 'XSGDZ_USER']

export const requestedShiftOrDay = ({ world, user: { post }, query }: SignedInCall) =>
  shiftAt(
    world,
    query.workStartTime ? readTime(query.workStartTime) : world.now(),
    rolesWithHalfDays.includes(post.roleCode) ? 'groups' : post.shift,
  )

import { readTime } from '../../clock'
import type { SignedInCall } from '../../endpoints'
import { shiftAt } from './shifts'

/**
 * Roles of day workers whose pages show single shifts. For all other day workers, the requested time stands for their
 * whole day.
 */
const rolesWithHalfDays = ['YQZ_USER', 'YYCZ_USER', 'SCZG_USER', 'XSGDZ_USER']

export const requestedShiftOrDay = ({ world, user: { post }, query }: SignedInCall) =>
  shiftAt(
    world,
    query.workStartTime ? readTime(query.workStartTime) : world.now(),
    rolesWithHalfDays.includes(post.roleCode) ? 'groups' : post.shift,
  )

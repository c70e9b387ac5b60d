import type { World } from '../../world'
import type { Person } from '../people/people'
import { firstDayOfRequests, type Punch } from '../shifts/habits'
import { nameOf } from '../shifts/punches'
import { isApprovedBy } from './request'
import { requestsOf } from './store'

/**
 * Whether a punch was corrected by an approved request. For days long ago there are no requests, so all missing
 * punches count as corrected.
 */
export const isCorrected = (world: World, person: Person, day: string, punch: Punch, knownAt = world.now()) =>
  day < firstDayOfRequests(world)
    ? punch.state === '未打卡'
    : requestsOf(world, person, 'P002').some(request => request.about === nameOf(day, punch) && isApprovedBy(request, knownAt))

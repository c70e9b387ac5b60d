import type { World } from '../../world'
import type { Person } from '../people/people'
import { firstDayOfRequests, type Punch } from '../shifts/habits'
import { nameOf } from '../shifts/punches'
import { isApproved } from './request'
import { requestsOf } from './store'

/** Missing punches from long ago count as corrected, since their requests aren't kept. */
export const isCorrected = (world: World, person: Person, day: string, punch: Punch) => day < firstDayOfRequests(world)
  ? punch.state === '未打卡'
  : requestsOf(world, person, 'P002').some(request => request.about === nameOf(day, punch) && isApproved(request))

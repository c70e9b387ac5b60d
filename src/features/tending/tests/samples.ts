/*
 * Gives each page path of the tending routes a user to open it as and, where the page needs one, a
 * query. The query for a single person is a function, because its id joins a work code with the
 * key of the world's current shift.
 */
import { personBy } from '@mill/world/people/people'
import { keyOf, shiftAt } from '@mill/world/shifts/shifts'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/** The query for the machines that an operator tends now. */
const tending = (world: World) => ({ id: `${personBy(world, 'username', 'xsdcg')!.workCode}.${keyOf(shiftAt(world))}` })

export default {
  'mod/myWatch/myWatchList': { user: 'xsdcg', query: { selectedProcess: 'WP_Spinning' } },
  'mod/myWatchMachine/myWatchMachine': { user: 'xswxg' },
  'mod/HSG/watcher/moreWatcher': { user: 'xshsg' },
  'mod/watch/dailyWatchDetail': { user: 'tjwy' },
  'mod/watch/dailyWatchDetailItem': { user: 'tjwy', query: tending },
} satisfies Samples

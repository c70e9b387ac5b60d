/*
 * Gives a user and, where needed, a query for each care page, keyed by the page's path. Queries
 * are functions of the world where they depend on its clock or its orders, so they are worked out
 * from the world that a test passes in.
 */
import { writeDay } from '@mill/clock'
import { carePlanned, careTaken } from '@mill/world/care/store'
import { personBy } from '@mill/world/people/people'
import { dayOfWork, workshopsOf } from '@mill/world/wipings/store'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

const today = (world: World) => dayOfWork(world, world.now())
/**
 * `yearMonth` gets a whole day here, not just a year and a month.
 */
const thisDay = (world: World) => ({ yearMonth: writeDay(world.now()) })
const workshopOf = (world: World, username: string) => workshopsOf(world, personBy(world, 'username', username)!)[0]!

/** Returns the query for the page about a worker who has taken a care order today. */
function workerWithOrder(world: World) {
  // The order comes from the workshop of the foreman who opens the page, so worker, factory and
  // day belong together. At least one order must have been taken today, or reading its members
  // throws.
  const [order] = careTaken(world, workshopOf(world, 'xsgdz'), today(world))
  return {
    jobNumber: order!.members[0]!.person.workCode,
    factoryCode: workshopOf(world, 'xsgdz').factory.factoryCode,
    workDate: today(world),
  }
}

/**
 * Takes the first completed order planned for today, and throws if there is none.
 */
const anOrder = (world: World) => ({ taskId: carePlanned(world, workshopOf(world, 'xswxg'), today(world)).find(({ done }) => done)!.id })

export default {
  'mod/careOrder/more': { user: 'xswxg', query: { canJoin: '1' } },
  'mod/careOrder/detail': { user: 'xswxg', query: anOrder },
  'mod/careOrder/plan': { user: 'bcwxg', query: thisDay },
  'mod/careOrder/ranking': { user: 'xsgdz', query: thisDay },
  'mod/careOrder/rankingDetail': { user: 'xsgdz', query: workerWithOrder },
  'mod/careOrder/doneRanking': { user: 'xsgdz', query: thisDay },
  'mod/careOrder/countByMonth': { user: 'qslwxg', query: thisDay },
  'mod/careOrder/countByDay': { user: 'xsgdz', query: thisDay },
  'mod/BYG/wipingOrder/plan': { user: 'xsupkeep' },
  'mod/BYG/wipingOrder/more': { user: 'xsupkeep' },
  'mod/BYG/wipingOrder/detail': { user: 'xsupkeep', query: anOrder },
  'mod/BYG/wipingOrder/history': { user: 'xsupkeep' },
  'mod/MaintenanceOrder/MaintenanceOrder': { user: 'xsupkeep' },
  'mod/MaintenanceOrder/MaintenanceOrderDetail': { user: 'xsupkeep', query: anOrder },
} satisfies Samples

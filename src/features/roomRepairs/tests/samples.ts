/*
 * Names a user and a query for each repair page, taken from the records of the sample world where
 * a page needs a real room or report.
 */
import { reports } from '@mill/world/dormitory/repairs'
import { staysOf } from '@mill/world/dormitory/stays'
import { fullNameOf } from '@mill/world/dormitory/estate'
import { personBy } from '@mill/world/people/people'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/**
 * Uses the first stay of the user, and throws if the name is unknown or the user has no stay.
 */
export function ownRoom(world: World, username = 'xswxg') {
  const { room } = staysOf(world, personBy(world, 'username', username)!)[0]!
  return { aliasName: fullNameOf(room), roomCode: room.code }
}
/**
 * Picks the last report that is mended, concerns a room and comes from park 100201. Without such a
 * report this throws.
 */
const mended = (world: World) => ({
  id: reports(world).findLast(({ mended, room, reporter }) => mended && room && reporter.factory.parkCode === '100201')!.id,
})

export default {
  'mod/mylife/repair': { user: 'xswxg', query: world => ownRoom(world) },
  'mod/mylife/repairHistory': { user: 'xswxg' },
  'mod/mylife/repairDetail': { user: 'hqgly', query: mended },
  'mod/HQGLY/topSection/hotelRepair': { user: 'hqgly', hasEmptyColumns: true },
  'mod/HQGLY/topSection/commonRepair': { user: 'hqgly' },
  'mod/HQGLY/repair/hotelRepair': { user: 'hqgly' },
  'mod/HQGLY/repair/commonRepair': { user: 'hqgly' },
} satisfies Samples

import { inspections, plansIn } from '@mill/world/dormitory/inspections'
import { staysOf } from '@mill/world/dormitory/stays'
import { personBy } from '@mill/world/people/people'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'
import { ownRoom } from '../../roomRepairs/tests/samples'

const room = (world: World) => {
  const { aliasName: fullRoomName, roomCode } = ownRoom(world)
  return { fullRoomName, roomCode }
}
/** The id of the latest inspection that found defects in the repair worker's room and has no answer yet. */
export function withPoints(world: World) {
  const [stay] = staysOf(world, personBy(world, 'username', 'xswxg')!)
  return { id: inspections(world).findLast(({ room, points, answer }) => room === stay!.room && points.length && !answer)!.id }
}
const answered = (world: World) => ({ id: inspections(world).findLast(({ answer }) => answer)!.id })

/** The query for a plan that is almost finished. */
function nearlyDone(world: World) {
  const [plan] = plansIn(world, world.now())
  return { planId: plan!.id, parkId: String(plan!.park.id), inspectType: plan!.type }
}
/** The query for the first room of the plan that still has to be inspected. */
export const firstLeft = (world: World) => {
  const [plan] = plansIn(world, world.now())
  return { ...nearlyDone(world), inspectPlanDetailId: `${plan!.id}-${plan!.rooms.at(-3)!.code}` }
}
const mate = (world: World) => ({ workCode: personBy(world, 'username', 'xswxg')!.workCode })

export default {
  'mod/mylife/roomInspection': { user: 'xswxg', query: room },
  'mod/mylife/inspectionHistory': { user: 'xswxg' },
  'mod/mylife/roomInspectionDetail': { user: 'xswxg', query: withPoints },
  'mod/HQGLY/inspection/inspectionRecord': { user: 'hqgly' },
  'mod/HQGLY/inspection/inspectionDetail': { user: 'hqgly', query: answered },
  'mod/HQGLY/inspection/inspectionPlan': { user: 'hqgly' },
  'mod/HQGLY/inspection/inspectionPlanDetail': { user: 'hqgly', query: nearlyDone },
  'mod/HQGLY/inspection/inspectionCreate': { user: 'hqgly', query: firstLeft },
  'mod/HQGLY/inspection/inspectionPersonDetail': { user: 'hqgly', query: mate },
} satisfies Samples

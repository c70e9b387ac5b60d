import { endpoints } from '../endpoints'
import type { World } from '../world'
import { roomItems } from '../world/dormitory/moves'
import { type Kind, mayRead, reportsFor } from '../world/dormitory/repairs'
import type { Person } from '../world/people/people'
import { Status } from '../world/workflow/request'
import { tasksOf } from '../world/workflow/tasks'

const pendingReports = (world: World, user: Person, kind: Kind) =>
  mayRead(user, kind) ? reportsFor(world, user, kind).filter(({ mended }) => !mended).length : 0

export default endpoints({
  // Number of open tasks for a dormitory administrator, keyed by kind: 5 faults in rooms, 6 faults in public areas,
  // and one code for each kind of dormitory request.
  'GET hostel/homeTodo/getTodoList': ({ world, user }) => ({
    5: { taskCount: pendingReports(world, user, 1) },
    6: { taskCount: pendingReports(world, user, 2) },
    ...Object.fromEntries(
      roomItems.map(item => [item, { taskCount: tasksOf(world, user, item).filter(({ status }) => status === Status.inApproval).length }]),
    ),
  }),
})

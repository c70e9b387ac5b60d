/*
 * Counts the open work of a dormitory administrator, from repair reports and room requests, under
 * the codes of the kinds of work.
 */
import { endpoints } from '../endpoints'
import type { World } from '../world'
import { roomItems } from './dormitory/moves'
import { mayRead, reportsFor, type Kind } from './dormitory/repairs'
import type { Person } from './people'
import { Status } from './workflow/request'
import { tasksOf } from './workflow/tasks'

/**
 * Whoever may not read a kind of report gets 0 instead of a refusal, so the other counts still
 * arrive.
 */
const pendingReports = (world: World, user: Person, kind: Kind) =>
  mayRead(user, kind) ? reportsFor(world, user, kind).filter(({ mended }) => !mended).length : 0

export default endpoints({
  // What waits for an administrator, by the kind of work.
  'GET hostel/homeTodo/getTodoList': ({ world, user }) => ({
    5: { taskCount: pendingReports(world, user, 1) },
    6: { taskCount: pendingReports(world, user, 2) },
    ...Object.fromEntries(
      roomItems.map(item => [item, { taskCount: tasksOf(world, user, item).filter(({ status }) => status === Status.inApproval).length }]),
    ),
  }),
})

import { endpoints } from '../endpoints'
import { roomItems } from './dormitory/moves'
import { Status } from './workflow/request'
import { tasksOf } from './workflow/tasks'

export default endpoints({
  // What waits for an administrator, by the kind of work.
  'GET hostel/homeTodo/getTodoList': ({ world, user }) => Object.fromEntries(
    roomItems.map(item => [item, { taskCount: tasksOf(world, user, item).filter(({ status }) => status === Status.inApproval).length }]),
  ),
})

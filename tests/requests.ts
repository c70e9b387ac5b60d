import { personBy } from '@mill/world/people/people'
import { idOf } from '@mill/world/dormitory/moves'
import { nodeIdOf, Status, statusOf, taskIdOf } from '@mill/world/workflow/request'
import { requests, requestsOf } from '@mill/world/workflow/store'
import { tasksOf } from '@mill/world/workflow/tasks'
import type { World } from '@mill/world'

const person = (world: World, username: string) => personBy(world, 'username', username)!

/** Returns the query for the page of a user's own request, if possible one with this status. */
export const requestOf = (username: string, itemCode: string, status: number) => (world: World): Record<string, string> => {
  const own = requestsOf(world, person(world, username), itemCode)
  const request = own.find(request => statusOf(request) === status) ?? own[0]
  return request ? { processInstanceId: request.processInstanceId } : {}
}

/** Returns the query for the first task in a user's list of approvals. */
export const taskOf = (username: string, itemCode: string) => (world: World) => {
  const [{ taskId, request, status }] = tasksOf(world, person(world, username), itemCode) as [ReturnType<typeof tasksOf>[number]]
  return { processInstanceId: request.processInstanceId, flowId: itemCode, taskId, status: String(status) }
}

/** Returns the query for a dormitory request that waits for approval in the park of the demo accounts. */
export const roomTask = (itemCode: string) => (world: World) => {
  const { parkCode } = person(world, 'hqgly_room').factory
  const request = requests(world).find(request =>
    request.itemCode === itemCode && statusOf(request) === Status.inApproval && request.applicant.factory.parkCode === parkCode)!
  return {
    id: idOf(request),
    processInstanceId: request.processInstanceId,
    nodeId: nodeIdOf(request, 0),
    taskId: taskIdOf(request, 0),
    status: '1',
  }
}

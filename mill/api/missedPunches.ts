import { endpoints } from '../endpoints'
import type { World } from '../world'
import { employee, type Person } from '../world/people/people'
import { wrongPunches } from '../world/shifts/attendance'
import { punchRow } from '../world/shifts/punches'
import { history } from '../world/workflow/ownRequests'
import { Status, statusOf } from '../world/workflow/request'
import { requestsOf } from '../world/workflow/store'

const isWaiting = (world: World, person: Person, name: string) =>
  requestsOf(world, person, 'P002').some(request => request.about === name && statusOf(request) === Status.inApproval)

export default endpoints({
  'GET admin/user/job/info/{workCode}': ({ world, params }) => {
    const { name, workCode, post } = employee(world, params.workCode)
    return { name, workCode, jobTypeName: post.name }
  },

  'GET mesmultidata/attendance/recent/abnormal': ({ world, user }) => wrongPunches(world, user).map(({ name, shift, punch }) =>
    ({ ...punchRow(shift, punch), hasAppClockIn: isWaiting(world, user, name) })),

  'POST task/process-instance/queryMineStartWithCardReplacement': history('P002'),
})

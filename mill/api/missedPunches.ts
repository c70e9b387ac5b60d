/*
 * Supports requests to correct wrong punches: it names a person's post, lists the user's wrong
 * punches, and returns their earlier requests. The code 'P002' ties the last two together, as
 * hasAppClockIn asks about pending requests of that same process.
 */
import { endpoints } from '../endpoints'
import { employee } from '../world/people/people'
import { wrongPunches } from '../world/shifts/attendance'
import { punchRow } from '../world/shifts/punches'
import { history } from '../world/workflow/ownRequests'
import { isPending } from '../world/workflow/store'

export default endpoints({
  'GET admin/user/job/info/{workCode}': ({ world, params }) => {
    const { name, workCode, post } = employee(world, params.workCode)
    return { name, workCode, jobTypeName: post.name }
  },

  'GET mesmultidata/attendance/recent/abnormal': ({ world, user }) => wrongPunches(world, user).map(({ name, shift, punch }) =>
    ({ ...punchRow(shift, punch), hasAppClockIn: isPending(world, user, 'P002', name) })),

  'POST task/process-instance/queryMineStartWithCardReplacement': history('P002'),
})

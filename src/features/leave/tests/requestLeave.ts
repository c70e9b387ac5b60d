/*
 * Files a leave straight through the back end, without the form, and returns the id by which tests
 * open, withdraw or delete it.
 */
import { requestsOf } from '@mill/world/workflow/store'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'

/** Files a request for one day of leave. */
export async function requestLeave(world: World, username = 'xsdcg', day = '2025-06-24') {
  const { post, person } = phoneOf(world, username)
  await post('task/process-instance/startProcessInstance', {
    flowId: 'P003',
    paramMap: {
      leaveStartDate: `${day} 00:00`,
      leaveEndDate: `${day} 00:00`,
      leaveStartDateType: 0,
      leaveEndDateType: 0,
      leaveType: '1',
      leaveTypeName: '事假',
      remark: '回老家办理证件',
    },
  })
  // Relies on `requestsOf` listing the request just filed first.
  return requestsOf(world, person, 'P003')[0]!.processInstanceId
}

import { Status, statusOf } from '../../../../mill/entities/workflow/request'
import { requestsOf } from '../../../../mill/entities/workflow/store'
import { personBy } from '../../../../mill/entities/people'
import type { World } from '../../../../mill/world'
import type { Samples } from '../../../../tests/pages'

const reportOf = (username: string, status: number) => (world: World) => ({
  processInstanceId: requestsOf(world, personBy(world, 'username', username)!, 'P008').find(request => statusOf(request) === status)!.processInstanceId,
})

export default {
  'mod/report/errorReport': { user: 'xsdcg', query: reportOf('xsdcg', Status.withdrawn) },
  'mod/repair/errorReport': { user: 'zldcg' },
  'mod/report/errorHistory': { user: 'qhdcg' },
  'mod/report/errorDetail': { user: 'xsdcg', query: reportOf('xsdcg', Status.done) },
} satisfies Samples

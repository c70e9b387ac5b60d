/*
 * Lets people report errors of a shift and follow what became of their reports. A report is the
 * form of a 'P008' workflow request, tied to its shift by the start time as text; filing checks
 * the shift and earlier requests before it starts a new one.
 */
import { readTime, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../page'
import { shiftAt } from './shifts'
import { Status, statusOf, type Request } from './workflow/request'
import { requestsOf, startRequest } from './workflow/store'

interface Report { shiftStartTime: string, detail: { type: number }[] }

const reportIn = (request: Request) => request.form() as Report

export default endpoints({
  'GET admin/error/report/page': ({ world, user, query }) => {
    const asked = requestsOf(world, user, 'P008').filter(
      request => !query.approvalStatus || statusOf(request) === Number(query.approvalStatus),
    )
    // The form is spread first, so the request's own fields win over equal names in it.
    return pageOf(asked, query, request => ({
      ...reportIn(request),
      id: `E${request.processInstanceId}`,
      processInstanceId: request.processInstanceId,
      approvalStatus: statusOf(request),
      hasReapply: request.filedAgain,
      createBy: user.workCode,
      createTime: writeTime(request.started),
    }))
  },

  'POST admin/error/report/addErrorReport': ({ world, user, body }) => {
    const report = body as Report
    const { start } = shiftAt(world, readTime(report.shiftStartTime), user.post.shift)
    // The text must be exactly the start of a shift; a time in the middle of one is refused.
    if (writeTime(start) !== report.shiftStartTime || start > world.now()) refuse('请选择排班')
    if (![report.detail].flat().some(machine => machine?.type === 3)) refuse('请选择正确看台机台')
    const before = requestsOf(world, user, 'P008').filter(({ about }) => about === report.shiftStartTime)
    if (before.some(request => statusOf(request) === Status.inApproval)) refuse('该班次的错误上报正在审批中')
    // Comes after all refusals, so a rejected attempt marks nothing as filed again.
    for (const request of before) if (statusOf(request) === Status.withdrawn) request.filedAgain = true
    startRequest(world, 'P008', user, report, report.shiftStartTime)
  },
})

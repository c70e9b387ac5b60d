import { readTime, writeTime } from '../clock'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../lists'
import { abnormalOn } from '../world/floor/spindles'
import { machines, machinesIn, tendedRow } from '../world/machines/machines'
import { plants } from '../world/machines/processes'
import { requestedFactory } from '../world/people/people'
import { ownShiftAt } from '../world/shifts/roster'
import { shiftAt } from '../world/shifts/shifts'
import { bindingsOf, mergeByMachine } from '../world/tending/bindings'
import { usualMachines } from '../world/tending/usualMachines'
import { statusOf } from '../world/workflow/request'
import { isPending, requestsOf, startRequest } from '../world/workflow/store'

/** All machines that the user tended in a shift, even if only for a part of it. */
const assignedIn = ({ world, user, query }: SignedInCall) =>
  mergeByMachine(world, bindingsOf(world, user, ownShiftAt(world, user, query.workStartTime ? readTime(query.workStartTime) : world.now())))
    .map(({ machine, share }) => ({ ...tendedRow(machine), proportion: share }))

/**
 * Reads a report of wrong machines. Only the shift, the machines and the shares come from the worker. Their names are
 * the mill's own, so that the leaders read exactly what they agree to.
 */
function readReport({ world, user, body }: SignedInCall) {
  const { start, day, name } = shiftAt(world, readTime(String(body.shiftStartTime)), user.post.shift)
  if (writeTime(start) !== body.shiftStartTime || start > world.now()) refuse('请选择排班')
  const detail = [body.detail].flat().filter(Boolean).map(sent => {
    const machine = machines(world).find(({ factory, machineId }) => factory === user.factory && machineId === sent.machineId)
    const proportion = Math.min(1, Math.max(0.1, Number(sent.proportion) || 1))
    return { ...tendedRow(machine ?? refuse('没有该机台')), type: chosen(sent.type, 2, 3), proportion }
  })
  if (!detail.some(({ type }) => type === 3)) refuse('请选择正确看台机台')
  return { shiftStartTime: writeTime(start), shiftDate: day, shiftName: name, type: '0', detail }
}

export default endpoints({
  'GET mesmultidata/worktable/shift/machines': assignedIn,
  // The machines from which the user can choose on a page. Users without machines of their own get all spinning
  // frames. If the request names a kind of abnormal spindle, everybody gets the spinning frames that have one.
  'GET mesmultidata/worktable/{jobType}/shift/machines': call => {
    const { world, user, query } = call
    const tended = usualMachines(world, user, user.post.process)
    if (!query.type && tended.length && !plants.includes(tended[0]!.process)) return assignedIn(call)
    const shift = shiftAt(world, query.workStartTime ? readTime(query.workStartTime) : world.now())
    return machinesIn(world, requestedFactory(call), 'WP_Spinning')
      .filter(frame => !query.type || abnormalOn(world, query.type, frame, shift).length)
      .map(tendedRow)
  },

  'GET mesmultidata/AppMachines/getMachineListByUserFactoryAndPost': ({ world, user }) =>
    machinesIn(world, user.factory, user.post.process).map(tendedRow),

  'GET admin/error/report/page': ({ world, user, query }) => {
    const found = requestsOf(world, user, 'P008').filter(
      request => !query.approvalStatus || statusOf(request) === Number(query.approvalStatus),
    )
    return pageOf(found, query, request => ({
      ...request.form(),
      id: `E${request.processInstanceId}`,
      processInstanceId: request.processInstanceId,
      approvalStatus: statusOf(request),
      hasReapply: request.isFiledAgain,
      createBy: user.workCode,
      createTime: writeTime(request.started),
    }))
  },

  'POST admin/error/report/addErrorReport': call => {
    const { world, user } = call
    const report = readReport(call)
    if (isPending(world, user, 'P008', report.shiftStartTime)) refuse('该班次的错误上报正在审批中')
    startRequest(world, 'P008', user, report, report.shiftStartTime)
  },
})

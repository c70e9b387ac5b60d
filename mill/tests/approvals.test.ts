/*
 * Takes requests through their approval as the worker and the leaders see it: filing, deciding in
 * turn, rejecting, withdrawing and deleting. Each test starts in a fresh world with `worker`
 * signed in, and the helpers read both variables when they are called, so they work only inside a
 * test.
 */
import { beforeEach, expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'
import { machinesIn } from '../world/machines/machines'

let world: World
let worker: ReturnType<typeof phoneOf>

const shift = { shiftStartTime: '2025-06-18 10:00:00', shiftDate: '2025-06-18', shiftName: '早班', type: '0' }
/**
 * The ID belongs to one machine and the name to another, so that a test can tell which of them the
 * back end goes by. `extra` comes last and can replace fields of the shift.
 */
const file = (extra = {}) => {
  const [frame, other] = machinesIn(world, worker.person.factory, 'WP_Spinning')
  const detail = [{ machineId: frame!.machineId, machineName: other!.machineName, type: 3 }]
  return worker.post('admin/error/report/addErrorReport', { ...shift, detail, ...extra })
}
/**
 * At most twenty reports come back, so comparing lengths before and after a deletion works only up
 * to that number.
 */
const reports = async () => (await worker.get('admin/error/report/page', { current: 1, size: 20 })).records
const newest = async () => (await reports())[0]

beforeEach(() => {
  world = createWorld({ start: '2025-06-18 14:20:00' })
  worker = phoneOf(world, 'xsdcg')
})

const leader = (username: string) => {
  const { get, post } = phoneOf(world, username)
  const waiting = async () =>
    (await post('task/process-instance/queryTaskList', { current: 1, size: 100, status: 1, itemCode: 'P008' })).records
  // The entry for P008 has to be there even when nothing waits, or reading its count throws.
  const count = async () =>
    (await post<{ itemCode: string, pendingCount: number }[]>('task/process-instance/statMineTask')).find(
      ({ itemCode }) => itemCode === 'P008',
    )!.pendingCount
  // Decides the first request in the list. The decision goes under a name that contains the ID of
  // the node, so the task has to be read first to learn it.
  async function decide(agree: boolean, approveDesc = '') {
    const [{ taskId }] = await waiting()
    const { nodeId } = await get('task/task/queryTask', { taskId })
    await post('task/task/completeTask', {
      taskId,
      taskLocalParamMap: { approveDesc },
      paramMap: { [`${nodeId}_approve_condition`]: agree },
    })
  }
  return { count, decide, waiting }
}

it('a request passes from one leader to the next, and each list holds as many waiting requests as its count says', async () => {
  const [first, second] = [leader('xszz'), leader('yzbz')]
  // The world may already hold waiting requests, so later counts are compared with these and not
  // with fixed numbers.
  const before = [await first.count(), await second.count()]
  await file()
  expect([await first.count(), await second.count()]).toEqual([before[0]! + 1, before[1]])
  await first.decide(true, '同意')
  expect([await first.count(), await second.count()]).toEqual([before[0], before[1]! + 1])
  expect(await second.waiting()).toHaveLength(before[1]! + 1)
  expect(await newest()).toMatchObject({ ...shift, approvalStatus: 1 })
  await second.decide(true)
  expect(await newest()).toMatchObject({ approvalStatus: 2 })
  expect(await second.count()).toBe(before[1])
})

it('the leaders read which machines the worker would get, whatever the request calls them', async () => {
  await file({ originData: '{"detail":[]}', shiftName: '晚班', statusName: '已完成' })
  const [{ formData }] = await leader('xszz').waiting()
  // The form carries the original data as JSON text. The `originData` sent above had an empty
  // list, so a machine in it shows that the back end wrote its own.
  const { detail: [machine], ...report } = JSON.parse(formData.originData)
  // The shift is 早班 again, although the request said 晚班.
  expect(report).toEqual(shift)
  expect(machine).toMatchObject({ machineName: '1号细纱机', type: 3, proportion: 1 })
  expect(formData).toMatchObject({ ...report, detail: [machine] })
  expect(formData).not.toHaveProperty('statusName')
})

it('an applicant can name neither the state of a request nor another applicant', async () => {
  const forged = { statusName: '已完成', status: 2, root: [{ realName: '王强' }] }
  const leave = { leaveStartDate: '2025-06-20 00:00', leaveEndDate: '2025-06-20 00:00', remark: '回家' }
  await worker.post('task/process-instance/startProcessInstance', { flowId: 'P003', paramMap: { ...leave, ...forged } })
  const ask = { current: 1, size: 1, status: 1, itemCode: 'P003' }
  const { records: [task] } = await phoneOf(world, 'xszz').post('task/process-instance/queryTaskList', ask)
  expect(task).toMatchObject({ status: 1, formData: { remark: '回家' } })
  for (const fields of [task, task.formData]) expect(fields).not.toHaveProperty('statusName')
  const details = await phoneOf(world, 'xszz').get('task/process-instance/detail', { processInstanceId: task.processInstanceId })
  expect(JSON.stringify(details)).not.toContain('王强')
})

it('only the approvers of the current step can decide', async () => {
  await file()
  const { processInstanceId } = await newest()
  // Builds the IDs of task and node from the request and the step, so that a user can try a step
  // that isn't in their list.
  const decide = (username: string, step: number) =>
    phoneOf(world, username).post('task/task/completeTask', {
      taskId: `${processInstanceId}${step}`,
      taskLocalParamMap: {},
      paramMap: { [`node-${processInstanceId}-${step}_approve_condition`]: true },
    })
  await expect(decide('xsdcg', 1)).rejects.toThrow('不是审批人')
  // Even its own approver can't decide the second step before the first one is approved.
  await expect(decide('yzbz', 2)).rejects.toThrow('不存在')
})

it('a request ends at the first rejection', async () => {
  await file()
  await leader('xszz').decide(false, '与排班不符')
  const { processInstanceId } = await newest()
  const steps = await worker.post('task/process-instance/formatStartNodeShow', { processInstanceId })
  // The last node stays at 0, since the rejection ended the request before it was reached.
  expect(steps.map(({ status }: { status: number }) => status)).toEqual([2, 2, 0])
  await expect(worker.post('task/task/cancelProcessInstance', { processInstanceId })).rejects.toThrow('审批已结束')
  expect(await newest()).toMatchObject({ approvalStatus: 9 })
})

it('only the applicant can withdraw a report, file it again and delete it', async () => {
  await file()
  const { processInstanceId } = await newest()
  await expect(file()).rejects.toThrow('正在审批中')
  await expect(phoneOf(world, 'zldcg').post('task/task/cancelProcessInstance', { processInstanceId })).rejects.toThrow('自己的申请')
  await expect(phoneOf(world, 'zldcg').get('task/process-instance/detail', { processInstanceId })).rejects.toThrow('不能查看')
  await expect(worker.post('task/task/deleteProcessInstance', { processInstanceId })).rejects.toThrow('只能删除已撤销')
  // Withdrawing lifts two of the refusals above: the same shift can be filed again, and the old
  // report can be deleted.
  await worker.post('task/task/cancelProcessInstance', { processInstanceId })
  await file()
  expect((await reports()).slice(0, 2)).toMatchObject([{ approvalStatus: 1 }, { approvalStatus: 4, hasReapply: true }])
  const { length } = await reports()
  // `processInstanceId` still names the withdrawn report, as it was read before the second filing.
  await worker.post('task/task/deleteProcessInstance', { processInstanceId })
  expect(await reports()).toHaveLength(length - 1)
})

/*
 * Carries approval requests from their start to the last decision and checks what the outcome does
 * to attendance, machine shares and output. `start` opens a request as its applicant, `tasks`
 * lists what an approver sees, and `decide` answers the first open one, so the tests call the
 * approvers in the order of the steps. Afterwards they read the effect back through a phone or
 * from the world itself. They share the variable `world`, which is made anew before each test and
 * whose clock some of them move on.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { HOUR, readTime } from '../clock'
import { bindingsIn } from '../world/tending/bindings'
import { people } from '../world/people/people'
import { shiftAt } from '../world/shifts/shifts'
import { workOf } from '../world/output/work'
import { machinesIn, plateOf } from '../world/machines/machines'
import { isApproved, Status, statusOf, taskIdOf } from '../world/workflow/request'
import { requests, requestsOf } from '../world/workflow/store'
import { jobOfRole } from '../data/jobs'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

type Phone = ReturnType<typeof phoneOf>
interface Task { taskId: string, status: number, processInstanceId: string, formData: Record<string, string> }

const at = (name: string) => `task/process-instance/${name}`
const attendance = 'mesmultidata/shiftgroupbyuserdateT8/detail'

let world: World
// The early shift began at 10:00, so 14:20 lies inside it: some hours have been worked, and more
// are to come.
beforeEach(() => { world = createWorld({ start: '2025-06-18 14:20:00' }) })

/**
 * Status 1 asks for the open tasks, 0 for those of every status. The page of 1000 is large so that
 * the length of the list can be compared with a count.
 */
const tasks = async ({ post }: Phone, itemCode: string, status = 1): Promise<Task[]> =>
  (await post(at('queryTaskList'), { current: 1, size: 1000, status, itemCode })).records

/** Decides on the first open request of a kind, as one of its approvers. */
async function decide(username: string, itemCode: string, agree: boolean, approveDesc = '') {
  const phone = phoneOf(world, username)
  // Throws if the person has no open request of this kind, which also ends any loop around
  // `decide`.
  const [{ taskId }] = await tasks(phone, itemCode) as [Task]
  // The key of the decision contains the id of the step's node, so the task has to be read before
  // it can be answered.
  const { nodeId } = await phone.get('task/task/queryTask', { taskId, view: 'false' })
  await phone.post('task/task/completeTask', {
    taskId,
    taskLocalParamMap: { approveDesc },
    paramMap: { [`${nodeId}_approve_condition`]: agree },
  })
}

const start = ({ post }: Phone, flowId: string, paramMap: object) => post(at('startProcessInstance'), { flowId, paramMap })

describe('a leave', () => {
  // One date makes a leave of a single day. The first of `types` is about the first day and the
  // second about the last; 0 takes the whole day.
  const leaveOf = (first: string, last = first, types = [0, 0]) => ({
    leaveStartDate: `${first} 00:00`,
    leaveEndDate: `${last} 00:00`,
    leaveStartDateType: types[0]!,
    leaveEndDateType: types[1]!,
    leaveType: '1',
    leaveTypeName: '事假',
    remark: '家中有事要办',
  })

  it('is decided by the leaders in the preview, and then appears in the attendance', async () => {
    const worker = phoneOf(world, 'xsdcg')
    const days = (await worker.get<{ planStartTime: string }[]>('mesmultidata/ZelShiftSchedule/month/list', { yearMonth: '2025-06' })).map(
      ({ planStartTime }) => planStartTime,
    )
    // Dates in this form sort as text, so this finds the first listed shift from 20 June on. The
    // leave must fall on a shift to cost one day.
    const day = days.find(day => day > '2025-06-19')!
    const [{ flowId }] = await worker.get('task/combination/group/getCurrentUserStartFlowId', { itemCode: 'P003' })
    const preview = await worker.post(at('formatStartNodeShow'), { flowId })
    // The phone claims nine days, both as a field and inside `originData`. The stored form must
    // hold the mill's own count, 1 for a single shift, but keep `originData` as it was sent.
    await start(worker, flowId, { ...leaveOf(day), originData: '{"leaveDays":9}', leaveDays: 9 })

    const [{ processInstanceId, formData }] = (await worker.post(at('queryMineStartWithLeave'), { current: 1, size: 20 })).records
    const steps = await worker.post(at('formatStartNodeShow'), { processInstanceId })
    const names = (nodes: typeof steps) => nodes.map((node: { userVoList: { name: string }[] }) => node.userVoList.map(({ name }) => name))
    expect(names(steps)).toEqual(names(preview))
    expect(formData).toMatchObject({ leaveDays: 1, originData: '{"leaveDays":9}' })

    // Refusing needs a reason, and two spaces are none. The failed call leaves the task open, so
    // the same leader can approve it next.
    await expect(decide('xszz', 'P003', false, '  ')).rejects.toThrow('不同意原因')
    await decide('xszz', 'P003', true, '同意')
    await decide('yzbz', 'P003', true)
    expect(await worker.get(at('detail'), { processInstanceId })).toMatchObject({ status: 2 })
    for (const hour of ['11:30', '23:30']) {
      world.clock.set(`${day} ${hour}:00`)
      expect(await worker.get(attendance, { planTime: day })).toMatchObject({ status: '请假', late: '请假' })
    }
  })

  // 18 to 22 June are five dates, yet a whole leave costs 4, as only shifts count. A first half of
  // 2 takes 0.5 off the first day, and a second half of 1 takes 0.5 off the last: 4 - 0.5 - 0.5 =
  // 3.
  it.each([
    [[0, 0], 4], [[2, 0], 3.5], [[0, 1], 3.5], [[2, 1], 3],
  ])('with the halves %j costs the shifts that it covers, but not the hours worked before its approval', async (types, leaveDays) => {
    const worker = phoneOf(world, 'xszz')
    const leaveForm = { ...leaveOf('2025-06-18', '2025-06-22', types) }
    expect(
      await worker.get('task/flowBusiness/getTimeRangeDutySchedule', {
        ...leaveForm,
        leaveStartDate: '2025-06-18',
        leaveEndDate: '2025-06-22',
        workCode: '100001',
      }),
    ).toBe(leaveDays)
    await start(worker, 'P003', leaveForm)
    await decide('yzbz', 'P003', true)
    await decide('yycz', 'P003', true)
    // An hour after the end of the shift. The leave was approved at 14:20, so the hours since
    // 10:00 stay worked and the status names both.
    world.clock.set('2025-06-18 23:00:00')
    expect((await worker.get(attendance, { planTime: '2025-06-18' })).status).toBe('正常-请假')
  })

  it('must lie ahead, and can\'t be approved by its applicant', async () => {
    const worker = phoneOf(world, 'xsdcg')
    await expect(start(worker, 'P003', leaveOf('2025-06-17'))).rejects.toThrow('不能早于今天')
    await expect(start(worker, 'P003', leaveOf('2025-06-20', '2025-06-19'))).rejects.toThrow('不能早于开始时间')
    expect(await phoneOf(world, 'yqz').get('task/combination/group/getCurrentUserStartFlowId', { itemCode: 'P003' })).toEqual([])
    await expect(start(phoneOf(world, 'yqz'), 'P003', leaveOf('2025-06-20'))).rejects.toThrow('审批流程')
  })

  it('was approved for every absent person', async () => {
    const staff = people(world).filter(({ factory, post }) => factory.factoryCode === '10020101' && !post.isParkwide)
    const { shiftGroupByUserDateEntityList: away } = await phoneOf(world, 'yycz')
      .get('mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceDetails', { planTime: '2025-06-18', attendanceStatus: '请假' })
    // Without an absent person the loop below would check nothing and pass.
    expect(away.length).toBeGreaterThan(0)
    for (const { workCode } of away) {
      const leaves = requestsOf(world, staff.find(person => person.workCode === workCode)!, 'P003').filter(isApproved)
      expect(leaves.some(request => (request.form() as { leaveStartDate: string }).leaveStartDate.startsWith('2025-06-18'))).toBe(true)
    }
  })
})

describe('a wrong punch', () => {
  const recent = ({ get }: Phone) => get('mesmultidata/attendance/recent/abnormal')

  // The starts cover the middle of a shift, the hours after midnight, and the ends of a month and
  // a year. At 09:59 on 1 July the early shift of that day hasn't begun, so the latest shift still
  // belongs to June.
  it.each(['2025-06-18 14:20:00', '2025-06-18 03:00:00', '2025-06-30 22:30:00', '2025-07-01 09:59:00', '2025-12-31 10:30:00'])(
    'waits for each of two demo accounts at %s',
    async start => {
      world = createWorld({ start })
      const [forgotten] = await recent(phoneOf(world, 'xskcg'))
      const [late] = await recent(phoneOf(world, 'xsdcg'))
      expect([forgotten, late]).toMatchObject([
        { shiftType: 1, type: '3', checkTime: null, hasAppClockIn: false },
        { shiftType: 2, type: '1', checkType: 1, hasAppClockIn: false },
      ])
    },
  )

  it('costs the day until its correction is approved', async () => {
    const worker = phoneOf(world, 'xskcg')
    const result = async () => (await worker.get(attendance, { planTime: '2025-06-18' })).status
    const [punch] = await recent(worker)
    // The form names the punch nowhere but in this JSON text, so the mill can find it only there.
    const form = { originData: JSON.stringify({ ...punch, reasonLabel: '0' }), remark: '忘记打卡' }
    const newest = async () => (await worker.post(at('queryMineStartWithCardReplacement'), { current: 1, size: 20 })).records
    expect(await result()).toBe('旷工')

    // The punch is marked as soon as a request waits, a second request is refused meanwhile, and a
    // withdrawal makes room for another.
    await start(worker, 'P002', form)
    expect((await recent(worker))[0].hasAppClockIn).toBe(true)
    await expect(start(worker, 'P002', form)).rejects.toThrow('等待审批结果')
    const [{ processInstanceId, formData }] = await newest()
    expect(formData.originData).toBe(form.originData)
    await worker.post('task/task/cancelProcessInstance', { processInstanceId })
    await start(worker, 'P002', form)
    // The newest request comes first, so the withdrawn one has moved to index 1, where it is
    // marked as applied for again.
    expect((await newest())[1]).toMatchObject({ processInstanceId, hasReapply: true })

    await decide('xskczz', 'P002', true)
    await decide('xsgdz', 'P002', true)
    // The correction puts in the start of the shift, 10:00, and not the time at which it was asked
    // for or approved.
    expect(await worker.get(attendance, { planTime: '2025-06-18' })).toMatchObject({
      status: '正常',
      morningLate: '补卡',
      morningOfficeTime: '2025-06-18 10:00:00',
    })
    expect((await recent(worker)).some(({ type }: { type: string }) => type === '3')).toBe(false)
    await expect(start(worker, 'P002', form)).rejects.toThrow('无需补卡')
  })
})

it('the count of every approval list matches its tabs, and waiting requests come first', async () => {
  for (const username of ['xszz', 'yzbz', 'yycz', 'bczz']) {
    const phone = phoneOf(world, username)
    const counts: { itemCode: string, pendingCount: number }[] = await phone.post(at('statMineTask'))
    for (const { itemCode, pendingCount } of counts) {
      const [all, ...tabs] = await Promise.all([0, 1, 2, 3].map(status => tasks(phone, itemCode, status)))
      // The count has to equal the first tab, and the three tabs together the full list: with 2, 5
      // and 1 tasks, `all` has 8 and the count is 2.
      expect([tabs[0]!.length, all!.length]).toEqual([pendingCount, tabs.flat().length])
      expect(all!.slice(0, pendingCount).every(({ status }) => status === Status.inApproval)).toBe(true)
    }
  }
})

it('a step takes one decision, and the slower approver reads that it was made', async () => {
  const [one, other] = [phoneOf(world, 'bczz'), phoneOf(world, 'bccoach')]
  await start(phoneOf(world, 'csdcg'), 'P003', { leaveStartDate: '2025-06-20 00:00', leaveEndDate: '2025-06-20 00:00' })
  const [{ taskId }] = await tasks(one, 'P003') as [Task]
  const { nodeId } = await other.get('task/task/queryTask', { taskId })
  // Built before either of them answers, so the second call is what a phone sends that still shows
  // the open task.
  const agree = { taskId, taskLocalParamMap: { approveDesc: '同意' }, paramMap: { [`${nodeId}_approve_condition`]: true } }
  await one.post('task/task/completeTask', agree)
  await expect(other.post('task/task/completeTask', agree)).rejects.toThrow(/已由.+处理/)
  expect((await other.get('task/task/queryTask', { taskId })).status).toBe(Status.circulating)
})

it('an approved machine report gives the worker the reported machines, and the others the former ones', async () => {
  const worker = phoneOf(world, 'xsdcg')
  const shift = shiftAt(world)
  const frames = machinesIn(world, worker.person.factory, 'WP_Spinning')
  const own = async () => (await worker.get('mesmultidata/worktable/machines', { workStartTime: '2025-06-18 10:00:00' }))[0].machineDetails
    .map((row: { machineNum: string, machineProportion: number }) => [row.machineNum, row.machineProportion])
  const before = await own()
  const entry = (machineNum: string, type: number, proportion = 1) => ({
    ...frames.find(frame => plateOf(frame) === machineNum),
    process: undefined,
    factory: undefined,
    machineNum,
    type,
    proportion,
  })
  // Leaves out the first machine, keeps the others and adds 100 in full and 101 by 0.6. The
  // default share of 1 fits the kept ones only if they were tended in full before.
  const tended = [...before.slice(1).map(([number]: [string]) => entry(number, 3)), entry('100', 3), entry('101', 3, 0.6)]
  await worker.post('admin/error/report/addErrorReport', {
    shiftStartTime: '2025-06-18 10:00:00',
    shiftDate: '2025-06-18',
    shiftName: '早班',
    type: '0',
    detail: tended,
  })
  await decide('xszz', 'P008', true)
  await decide('yzbz', 'P008', true)

  expect(await own()).toEqual([...before.slice(1), ['100', 1], ['101', 0.6]])
  const bindings = bindingsIn(world, worker.person.factory, 'WP_Spinning', jobOfRole('XSDCG_USER'), shift)
  // Whatever the report changes, the shares of a frame must still add up to 1: the dropped machine
  // needs someone else, and 101 needs 0.4 from others beside the worker's 0.6. Sums of fractions
  // can be slightly off, hence `toBeCloseTo`.
  for (const frame of frames)
    expect(
      bindings.filter(({ machine }) => machine === frame).reduce((sum, { share }) => sum + share, 0),
      plateOf(frame),
    ).toBeCloseTo(1)
})

it('an output error shows the output of the machine, with the older status codes', async () => {
  const leader = phoneOf(world, 'yycz')
  const [{ taskId, processInstanceId }] = await tasks(leader, 'P007') as [Task]
  const request = requests(world).find(request => request.processInstanceId === processInstanceId)!
  const { status, rootUserName, nodeRecordList, formData } = await leader.get(at('detail'), { processInstanceId })
  expect([status, rootUserName]).toEqual([1, request.applicant.name])
  const machine = machinesIn(world, request.applicant.factory, request.applicant.post.process).find(
    machine => plateOf(machine) === formData.machineCode,
  )!
  expect(formData.originalOutput).toBe(workOf(world, machine, shiftAt(world, new Date(formData.errorTime))).kg)
  expect(
    nodeRecordList.some((step: { userCode: string, status: string }) => step.userCode === leader.person.workCode && step.status === '0'),
  ).toBe(true)

  // This path takes the verdict as a word in `approveResult`, with the reason beside it, unlike
  // the boolean under the node's id that `decide` sends.
  await leader.post('task/completeTask', { processInstanceId, taskId, paramMap: { approveResult: 'reject', approveDesc: '数据无误' } })
  expect((await leader.get(at('detail'), { processInstanceId })).status).toBe(3)
  // A rejected request must not count as withdrawn.
  expect(requests(world).filter(({ itemCode, withdrawn }) => itemCode === 'P007' && withdrawn)).toEqual([])
})

it.each([
  ['P004', 'hostelCheckInApplication/mobileDetails'], ['P006', 'hostelCheckOutApplication'], ['P009', 'hostelCheckInChange/mobile'],
])('administrators approve %s requests, which are handled a day later or on the requested day', async (itemCode, path) => {
  const { parkCode } = phoneOf(world, 'hqgly_room').person.factory
  const request = requests(world).find(request =>
    request.itemCode === itemCode && statusOf(request) === Status.inApproval && request.applicant.factory.parkCode === parkCode)!
  const read = (username: string) => phoneOf(world, username).get(`hostel/${path}/H${request.processInstanceId}`)

  expect(await read('hqgly_none')).toMatchObject({ approvalStatus: 1, workCode: request.applicant.workCode })
  await expect(read('xszz')).rejects.toThrow('不能查看')
  expect(await tasks(phoneOf(world, 'hqgly_none'), itemCode)).toEqual([])
  // `decide` takes the first open request, which may be another one, and a request can have
  // several steps. So the loop goes on until the chosen one is settled.
  while (statusOf(request) === Status.inApproval) await decide('hqgly_room', itemCode, true)
  expect((await read('hqgly')).approvalStatus).toBe(2)
  world.clock.advance(12 * 24 * HOUR)
  expect(await read('hqgly')).toMatchObject({ approvalStatus: 5, handleBy: phoneOf(world, 'hqgly_room').person.name })
})

it('an approved output error corrects the output of its machine, and its form keeps the original count', async () => {
  const request = requests(world).find(({ itemCode, steps, withdrawn }) => itemCode === 'P007' && !withdrawn && !steps[0]!.decision)!
  const { machineCode, errorTime, originalOutput, correctedOutput } = request.form() as
    { machineCode: string, errorTime: string, originalOutput: number, correctedOutput: number }
  const { factory, post } = request.applicant
  const machine = machinesIn(world, factory, post.process).find(one => plateOf(one) === machineCode)!
  // Computed again at each call, so the same function shows the output before and after the
  // approval.
  const kg = () => workOf(world, machine, shiftAt(world, readTime(errorTime))).kg
  expect(kg()).toBe(originalOutput)
  // Goes through the steps in order, each as its first approver. The task id follows from the
  // request and the step's place, so no list has to be read.
  for (const [place, { approvers }] of request.steps.entries()) {
    await phoneOf(world, approvers[0]!.username)
      .post('task/completeTask', { taskId: taskIdOf(request, place), paramMap: { approveResult: 'pass' } })
  }
  expect([kg(), (request.form() as { originalOutput: number }).originalOutput]).toEqual([correctedOutput, originalOutput])
})

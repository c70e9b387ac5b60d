import { writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { parkOf, staysOf } from '../world/dormitory/stays'
import { processes } from '../world/machines/processes'
import { avatarOf, departmentName, employee, type Person, personBy, teamOf } from '../world/people/people'
import { attendanceOf, wrongPunches } from '../world/shifts/attendance'
import type { Leave } from '../world/shifts/leaves'
import { nameOf, type punchRow } from '../world/shifts/punches'
import { tendedAt } from '../world/tending/bindings'
import { daysOf, firstLeaveDay, leaveDays } from '../world/workflow/leaveDays'
import { mayRead } from '../world/workflow/ownRequests'
import { type Request, Status, statusOf } from '../world/workflow/request'
import { flowOf, ownRow } from '../world/workflow/rows'
import { stepsFor } from '../world/workflow/steps'
import { isPending, removeRequest, requestBy, requestsOf, startRequest } from '../world/workflow/store'

/** Checks a leave and adds the number of its working days. Refuses leaves that begin before today, or before a shift that still runs. */
function checkedLeave(world: World, person: Person, form: Partial<Leave>) {
  const leave: Leave = { leaveStartDate: '', leaveEndDate: '', leaveStartDateType: 0, leaveEndDateType: 0, ...form }
  const [first] = daysOf(leave)
  if (first! < firstLeaveDay(world, person)) refuse('请假时间不能早于今天')
  return { ...form, leaveDays: leaveDays(world, person, leave) }
}

type PunchRow = ReturnType<typeof punchRow>

/** Identifies the punch that the form is about, by its day, its half of the day and whether the worker came or went. */
function punchNamed({ planStartTime, shiftType, workMode, checkType }: Partial<PunchRow>) {
  const half = Number(shiftType) === 1 ? Number(workMode) - 1 : Number(checkType) - 1
  return nameOf(String(planStartTime).slice(0, 10), { half: half as 0 | 1, way: Number(checkType) === 1 ? 'in' : 'out' })
}

type Query = { processInstanceId?: string }

const ownRequestFor = (world: World, user: Person, { processInstanceId }: Query) => {
  const request = requestBy(world, processInstanceId)
  return request.applicant === user ? request : refuse('只能处理自己的申请')
}

/** Finds a request by its id. Only its applicant, its approvers and, for rooms, the dormitory administrators may read it. */
const readableRequestFor = (world: World, user: Person, { processInstanceId }: Query) => {
  const request = requestBy(world, processInstanceId)
  return mayRead(user, request) ? request : refuse('您不能查看该申请')
}

/** Functions that check and start a request, keyed by its kind: P002 missed punch, P003 leave. */
const startRequestOf: Record<string, (world: World, user: Person, form: Record<string, unknown>) => void> = {
  P002(world, user, form) {
    const name = punchNamed(readJson(form.originData))
    if (!wrongPunches(world, user).some(punch => punch.name === name)) refuse('该打卡记录无需补卡，或已超过2日')
    if (isPending(world, user, 'P002', name)) refuse('该班次已发起申请，请等待审批结果')
    startRequest(world, 'P002', user, form, name)
  },

  P003(world, user, form) {
    const leave = checkedLeave(world, user, form)
    const days = daysOf(form as unknown as Leave)
    const before = requestsOf(world, user, 'P003').filter(request => statusOf(request) === Status.withdrawn)
    startRequest(world, 'P003', user, leave)
    for (const request of before) if (daysOf(request.form() as Leave).some(day => days.includes(day))) request.isFiledAgain = true
  },
}

function readJson(text: unknown): object {
  try {
    return Object(typeof text === 'string' ? JSON.parse(text) : text) as object
  } catch {
    return refuse('请求参数无效')
  }
}

/** A request that isn't stored. With it, the app shows who has to approve a request before the user sends it. */
const previewRequest = (world: World, applicant: Person, itemCode: string): Request =>
  ({ processInstanceId: '', itemCode, applicant, started: world.now(), form: () => ({}), steps: stepsFor(world, applicant, itemCode) })

/**
 * Status of a reported output error (P007) in responses. Its codes come from an older dictionary than those of other
 * requests.
 */
const olderStatus = { [Status.inApproval]: 1, [Status.done]: 2, [Status.rejected]: 3, [Status.withdrawn]: 3 }

function olderSteps({ applicant, started, steps }: Request) {
  const row = (person: Person, nodeName: string, status: string, at?: Date, approveDesc = '') => ({
    id: `${person.userId}-${status}`,
    nodeName,
    userName: person.name,
    userCode: person.workCode,
    avatar: avatarOf(person),
    status,
    approveDesc,
    operTime: writeTime(at),
  })
  const isRefused = steps.some(({ decision }) => decision && !decision.hasApproved)
  return [row(applicant, '发起人', '1', started), ...steps.flatMap(({ name, approvers, decision }) => decision
    ? [row(decision.by, name, decision.hasApproved ? '2' : '3', decision.at, decision.opinion)]
    : isRefused ? [] : approvers.map(person => row(person, name, '0')))]
}

export default endpoints({
  'GET admin/user/emwdetails/{workCode}': ({ world, params }) => {
    const person = employee(world, params.workCode)
    return {
      name: person.name,
      avatar: avatarOf(person),
      oaAvatar: avatarOf(person),
      phone: person.phone,
      syncJobNumber: person.workCode,
      deptList: [{ code: person.factory.factoryCode, name: departmentName(person) }],
      postList: [{ postName: person.post.name }],
    }
  },

  'GET mesmultidata/AppEmployees/{jobType}/getProcessNameByJobNum/{workCode}': ({ world, params }) => {
    const person = personBy(world, 'workCode', params.workCode)
    if (!person) return null
    return {
      processName: processes.find(({ code }) => code === person.post.process)?.name ?? '',
      machineCodes: tendedAt(world, person, world.now()).map(({ machine }) => machine.machineNo),
    }
  },

  // Returns the id of the approval flow for a kind of request. The list is empty for users without a leader, since
  // nobody could approve their requests.
  'GET task/combination/group/getCurrentUserStartFlowId': ({ world, user, query: { itemCode = '' } }) =>
    stepsFor(world, user, itemCode).length ? [{ flowId: itemCode }] : [],

  'POST task/process-instance/formatStartNodeShow': ({ world, user, body }) =>
    flowOf(body.processInstanceId ? readableRequestFor(world, user, body) : previewRequest(world, user, String(body.flowId))),

  'POST task/process-instance/startProcessInstance': ({ world, user, body: { flowId, paramMap } }) => {
    // The name of the state and the applicant are up to the back end.
    const { statusName: _, root: __, ...form } = Object(paramMap) as Record<string, unknown>
    ;(startRequestOf[flowId] ?? refuse('流程不存在'))(world, user, form)
  },

  'GET task/process-instance/detail': ({ world, user, query }) => {
    const request = readableRequestFor(world, user, query)
    const row = ownRow(request)
    return request.itemCode !== 'P007' ? row
      : { ...row, status: olderStatus[row.status], rootUserName: request.applicant.name, nodeRecordList: olderSteps(request) }
  },

  'POST task/task/cancelProcessInstance': ({ world, user, body }) => {
    const request = ownRequestFor(world, user, body)
    if (statusOf(request) !== Status.inApproval) refuse('审批已结束，不能撤销')
    request.withdrawn = world.now()
  },

  'POST task/task/deleteProcessInstance': ({ world, user, body }) => {
    const request = ownRequestFor(world, user, body)
    if (statusOf(request) !== Status.withdrawn) refuse('只能删除已撤销的申请')
    removeRequest(world, request)
  },

  'GET mesmultidata/shiftgroupbyuserdateT8/getDetailByUser': ({ world, user, query: { workCode = '', planTime = '' } }) => {
    const person = employee(world, workCode)
    if (person !== user && !teamOf(world, user).includes(person)) refuse('您不能查看该员工的考勤')
    return attendanceOf(world, person, planTime.slice(0, 10))
  },

  // The rooms of a person, for the staff card. Every user may read them.
  'GET hostel/hostelCheckIn/getEmployeeRoomInfo': ({ world, query: { workCode = '' } }) => {
    const person = personBy(world, 'workCode', workCode)
    return (person ? staysOf(world, person) : []).map(stay => ({
      isOaPark: parkOf(stay).parkCode === stay.person.factory.parkCode,
      parkName: parkOf(stay).parkName,
      buildingName: `${stay.room.building.locationName}${stay.room.building.name}`,
      floorName: `${stay.room.floor}层`,
      roomName: stay.room.name,
    }))
  },
})

/*
 * Handles three kinds of dormitory requests, known by their item codes: check-in (P004), check-out
 * (P006) and room change (P009). The apply endpoints check the form and start a request in the
 * workflow; the others read requests back as details, history, administrator lists or tasks.
 * Because the three kinds differ little, their read endpoints are made by functions that take the
 * item code. The status shown to clients isn't stored but derived from the workflow status, the
 * time of handling and the stay.
 */
import { latestFirst, readTime, writeDay, writeTime } from '../clock'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import { parks } from '../world/dormitory/estate'
import {
  type DormitoryForm, handledAt, hasOpenRequest, idOf, parkOfRequest, type RoomItem, stayFrom, stayOfRequest,
} from '../world/dormitory/moves'
import { noticesFor } from '../world/dormitory/notices'
import { isAdministrator, parkOf, stayIn, stayRow, staysOf } from '../world/dormitory/stays'
import { avatarOf, departmentName, type Person, personBy } from '../world/people/people'
import { mayRead } from '../world/workflow/ownRequests'
import { nodeIdOf, type Request, Status, statusOf } from '../world/workflow/request'
import { requestBy, requests, requestsOf, startRequest } from '../world/workflow/store'
import { type Task, taskFilter, tasksOf } from '../world/workflow/tasks'

/**
 * The status of a dormitory request: 1 in approval, 2 approved and waiting for the dormitory administrator, 3
 * rejected, 4 withdrawn, 5 handled by the administrator.
 */
function stateOf(world: World, request: Request) {
  const status = statusOf(request)
  // Approval alone gives 2. For 5, the time of handling must have come and the request must have
  // led to a stay: if it is handled at 15:00, it still shows 2 at 14:00.
  if (status === Status.done) return handledAt(request)! <= world.now() && stayFrom(world, request) ? 5 : 2
  return { [Status.inApproval]: 1, [Status.rejected]: 3, [Status.withdrawn]: 4 }[status]
}

/**
 * The response fields that differ between a check-in (P004), a check-out (P006) and a room change (P009). `doneOn` is
 * the day on which the administrator handled the request.
 */
const fieldsOf: Record<RoomItem, (wanted: DormitoryForm, applicant: Person, doneOn?: string) => object> = {
  // The end of a check-in is the last day asked for, shown once the request is handled. For
  // check-out and room change the end is the day of handling itself.
  P004: ({ day, lastDay, isSingle, applyDesc }, _, doneOn) =>
    ({ applyDesc, isSingle, applyStartDate: day, applyEndDate: lastDay, endDate: doneOn && lastDay }),
  P006: ({ day, applyDesc }, _, doneOn) => ({ applyDesc, expectTime: day, endDate: doneOn }),
  P009: ({ day, isSingle, applyDesc }, { name, phone }, doneOn) => ({
    userName: name, phone, changeReason: applyDesc, applyIsSingle: isSingle, applyStartDate: day, endDate: doneOn,
    changeStartDate: doneOn,
  }),
}

function applicationRow(world: World, request: Request) {
  const { itemCode, applicant, processInstanceId, started, steps } = request
  const wanted = request.form() as DormitoryForm
  const approvalStatus = stateOf(world, request)
  // The time is taken only in state 5, so a time of handling that still lies ahead doesn't show in
  // the response.
  const handled = approvalStatus === 5 ? handledAt(request)! : undefined
  // A check-in request leads to a new stay, whereas the other two refer to a stay that existed
  // before.
  const stay = itemCode === 'P004' ? stayFrom(world, request) : stayOfRequest(world, request)
  // Forms for check-out and room change are sent without a kind, so it comes from their stay. If
  // there is no stay either, the request counts as long-term.
  const kind = wanted.kind ?? stay?.kind ?? '长期'
  // The stay's fields are spread first, so that the request's own fields, such as its id, win
  // where both have the same key.
  return {
    ...stay && stayRow(world, stay),
    id: idOf(request),
    processInstanceId,
    approvalStatus,
    createTime: writeTime(started),
    workCode: applicant.workCode,
    workName: applicant.name,
    contactPhone: applicant.phone,
    userAvatar: avatarOf(applicant),
    sex: applicant.isWoman ? 2 : 1,
    deptName: departmentName(applicant),
    postName: applicant.post.name,
    parkName: stay ? parkOf(stay).parkName : parkOfRequest(request).parkName,
    checkInType: kind === '差旅' ? 2 : 1,
    checkInTypeStr: kind,
    normalAttach: wanted.normalAttach ?? '',
    applyAttachIds: wanted.applyAttachIds ?? (wanted.isSingle === 2 ? 'photo-5' : ''),
    ...handled && { handleTime: writeTime(handled), handleBy: steps.at(-1)!.decision!.by.name },
    ...fieldsOf[itemCode as RoomItem](wanted, applicant, handled && writeDay(handled)),
  }
}

const details = (itemCode: RoomItem) => ({ world, user, params }: SignedInCall<'{id}'>) => {
  // A leading H is removed before the lookup, so an id is found with or without it.
  const request = requestBy(world, params.id.replace(/^H/, ''))
  // The item code is compared too, since each address answers for one kind of request and the
  // fields depend on that kind.
  if (request.itemCode !== itemCode || !mayRead(user, request)) refuse('您不能查看该申请')
  return applicationRow(world, request)
}

/** The dormitory requests that the user has sent. Administrators can also read those of another person. */
const history = (itemCode: RoomItem) => ({ world, user, query }: SignedInCall) => {
  const { workCode = user.workCode, approvalStatus } = query
  if (workCode !== user.workCode && !isAdministrator(user)) refuse('您不能查看他人的申请')
  const person = personBy(world, 'workCode', workCode)
  // An unknown work code gives an empty page, not a refusal.
  const own = person ? requestsOf(world, person, itemCode) : []
  // The filter uses the derived status, so 2 and 5 can be asked for separately although both are
  // done in the workflow.
  const found = own.filter(request => !approvalStatus || stateOf(world, request) === Number(approvalStatus))
  return pageOf(found, query, request => applicationRow(world, request))
}

/**
 * The right needed to list each kind. The Record type makes the compiler demand an entry for every
 * item code.
 */
const listRights: Record<RoomItem, string> = { P004: 'HqglyCheckInTodo', P006: 'HqglyCheckOutTodo', P009: 'HqglyChangeRoomTodo' }

/**
 * The dormitory requests in the administrator's park. By default these are the approved ones, whether they were
 * handled or not.
 */
const approvedRequests = (itemCode: RoomItem) => ({ world, user, query }: SignedInCall) => {
  // An empty month is a prefix of every day and so filters nothing. The default "2,5" becomes the
  // numbers 2 and 5, to match what stateOf returns.
  const { month = '', approvalStatusStr = '2,5' } = query
  if (!user.permissions?.includes(listRights[itemCode])) refuse('您没有查看权限')
  const states = approvalStatusStr.split(',').map(Number)
  const found = requests(world)
    .filter(request => request.itemCode === itemCode && request.applicant.factory.parkCode === user.factory.parkCode)
    .filter(request => writeDay(request.started).startsWith(month) && states.includes(stateOf(world, request)!))
    .sort(latestFirst(({ started }) => started))
  // The page is nested under `page` here, while the history endpoints return it directly.
  return { page: pageOf(found, query, request => applicationRow(world, request)) }
}

/**
 * The update time is that of the decision, else that of the withdrawal, else the start of the
 * request.
 */
const taskRow = ({ taskId, request, step, place, status }: Task) => ({
  id: idOf(request),
  taskId,
  nodeId: nodeIdOf(request, place),
  processInstanceId: request.processInstanceId,
  status,
  createTime: writeTime(request.started),
  updateTime: writeTime(step.decision?.at ?? request.withdrawn ?? request.started),
  workName: request.applicant.name,
  workCode: request.applicant.workCode,
  rootUserPhone: request.applicant.phone,
})

/**
 * The fields are unknown because they come straight from the client; the functions below convert
 * or check them.
 */
interface Sent { fileIdList?: unknown, isView?: unknown, isSingle?: unknown, applyAttachIds?: unknown, normalAttach?: unknown }

/** Reads the fields that all dormitory requests share. Refuses users who haven't read the required notices. */
function readCommonFields(body: Sent, reason: unknown, day: unknown, ...kinds: string[]) {
  // Wrapping and flattening accepts a single id as well as a list. A missing value becomes the
  // text "undefined", which leaves the notices unread.
  const read = [body.fileIdList].flat().map(String)
  // isView has to be the boolean true, not just a truthy value. One unread notice among the given
  // kinds is enough to refuse; extra ids do no harm.
  if (body.isView !== true || noticesFor(kinds).some(({ id }) => !read.includes(id))) refuse('请阅读并同意完整须知')
  return { applyDesc: String(reason ?? ''), day: writeDay(readTime(String(day))), normalAttach: String(body.normalAttach ?? '') }
}

/**
 * Reads whether the user wants to live alone (1) or as a couple (2). Couples have to upload a photo of their marriage
 * certificate.
 */
function readRoommates({ isSingle, applyAttachIds }: Sent) {
  const photos = String(applyAttachIds ?? '')
  // Converting first lets "2" pass as 2. Someone living alone needs no photo, but one that was
  // sent is kept.
  if (chosen(Number(isSingle), 1, 2) === 2 && !photos) refuse('请上传结婚证照片')
  return { isSingle: Number(isSingle) as 1 | 2, applyAttachIds: photos }
}

const alreadyRequested = '您已有申请正在处理，请勿重复提交'

/**
 * Searches just the user's own stays, so the id of another person's stay looks like an unknown
 * one. An open request about the stay blocks a further one, and since check-out and room change
 * both come through here, they block each other.
 */
function ownStay(world: World, user: Person, id: unknown) {
  const own = staysOf(world, user).find(stay => stay.id === String(id)) ?? refuse('未查询到入住记录')
  return hasOpenRequest(world, user, { stayId: own.id }) ? refuse(alreadyRequested) : own
}

export default endpoints({
  'GET hostel/hostelCheckInApplication/mobileDetails/{id}': details('P004'),
  'GET hostel/hostelCheckOutApplication/{id}': details('P006'),
  'GET hostel/hostelCheckInChange/mobile/{id}': details('P009'),

  'GET hostel/hostelCheckInApplication/history': history('P004'),
  'GET hostel/hostelCheckOutApplication/history': history('P006'),
  'GET hostel/hostelCheckInChange/history': history('P009'),

  'GET hostel/hostelCheckInApplication/pageMobile': approvedRequests('P004'),
  'GET hostel/hostelCheckOutApplication/pageMobile': approvedRequests('P006'),
  'GET hostel/hostelCheckInChange/pageMobile': approvedRequests('P009'),

  // The dormitory requests on which the user has to decide or has decided. `createTime` is the last day that the list
  // includes.
  'POST hostel/hostelTask/queryTaskList': ({ world, user, body }) => {
    // Object() turns a missing body into an empty object, so the destructuring doesn't throw and
    // the status falls back to 0.
    const { status = 0, itemCode, createTime } = Object(body)
    const tasks = tasksOf(world, user, String(itemCode)).filter(taskFilter(status))
    return pageOf(tasks.filter(({ request }) => !createTime || writeDay(request.started) <= createTime), Object(body), taskRow)
  },

  'GET hostel/hostelFileSign/listByBusinessType': ({ query: { businessTypes = '' } }) => noticesFor(businessTypes.split(',')),

  'POST hostel/hostelCheckInApplication/mobileApply': ({ world, user, body }) => {
    const kind = chosen(Number(body.checkInType), 1, 2) === 2 ? '差旅' : '长期'
    if (body.workCode !== user.workCode) refuse('只能为本人申请')
    // The result is a park or the user's factory. The code below needs just the parkCode, which
    // both have.
    const park = body.parkId ? parks.find(({ id }) => String(id) === String(body.parkId)) ?? refuse('园区不存在') : user.factory
    // Both checks are tied to the chosen park, so a stay or an open request in another park
    // doesn't block this one.
    if (stayIn(world, user, park)) refuse('您在该园区已有住宿')
    if (hasOpenRequest(world, user, { parkCode: park.parkCode })) refuse(alreadyRequested)
    const common = readCommonFields(body, body.applyDesc, body.startDate, '1', '4')
    // Only travel stays have a last day; it must come after the first, so 2024-05-01 to 2024-05-01
    // is refused and 2024-05-02 is the earliest end. For long-term stays it remains undefined and
    // the check is skipped.
    const lastDay = kind === '差旅' ? writeDay(readTime(String(body.expectTime))) : undefined
    if (lastDay && lastDay <= common.day) refuse('入住结束日期必须晚于开始日期')
    startRequest(world, 'P004', user, { ...common, ...readRoommates(body), kind, lastDay, parkCode: park.parkCode } satisfies DormitoryForm)
  },

  'POST hostel/hostelCheckOutApplication/mobileApply': ({ world, user, body }) => {
    // The way of living is copied from the stay, not read from the body, so a check-out needs no
    // certificate photo.
    const { id, isSingle } = ownStay(world, user, body.checkinId)
    startRequest(world, 'P006', user, {
      ...readCommonFields(body, body.applyDesc, body.expectTime, '2'),
      isSingle,
      stayId: id,
      applyAttachIds: '',
    } satisfies DormitoryForm)
  },

  'POST hostel/hostelCheckInChange/apply': ({ world, user, body }) => {
    const { id, lastDay } = ownStay(world, user, body.checkInId)
    const common = readCommonFields(body, body.changeReason, body.startDate, '3', '4')
    // Moving on the last day itself is allowed. A stay without a last day sets no limit.
    if (lastDay && common.day > lastDay) refuse('换房日期不能晚于入住结束日期')
    startRequest(world, 'P009', user, { ...common, ...readRoommates(body), stayId: id } satisfies DormitoryForm)
  },
})

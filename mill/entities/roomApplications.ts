import { HOUR, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { mayRead } from './ownRequests'
import { avatarOf, departmentName, type Person } from './people'
import { roomOf } from './rooms'
import { Status, statusOf, type Request } from './workflow/request'
import { requestBy } from './workflow/store'

/** What somebody asks of the dormitory: a room, to leave his, or another one. */
interface Wanted { applyDesc: string; day: string; isSingle: number }

const hasHandled = 24 * HOUR

/** As its dictionary numbers them. Whatever was agreed to is done a day later. */
function stateOf(world: World, request: Request) {
  const last = request.steps.at(-1)?.decision
  const status = statusOf(request)
  if (status === Status.done) return world.now().getTime() - last!.at.getTime() < hasHandled ? 2 : 5
  return { [Status.inApproval]: 1, [Status.rejected]: 3, [Status.withdrawn]: 4 }[status]
}

/** The stay that a resident has now; the oldest began when he was hired. */
const stayOf = (world: World, person: Person) => {
  const room = roomOf(world, person)
  return {
    parkName: room?.parkName ?? person.factory.parkName,
    buildingLocation: room && `${room.buildingName}${room.floorName}`,
    roomName: room?.roomName,
    roomType: room && '四人间',
    startDate: room && person.hired,
    meterBalance: room && world.random(`meter ${person.workCode}`).whole(5, 180),
  }
}

interface Asked extends Wanted { applicant: Person; applyAttachIds: string; isDone: boolean }

/** An application with the names that its kind has for what was asked. */
const application = (itemCode: string, fieldsOf: (asked: Asked) => object) => ({ world, user, params }: SignedInCall<'{id}'>) => {
  const request = requestBy(world, params.id.replace(/^H/, ''))
  const { applicant, processInstanceId, started, steps } = request
  if (request.itemCode !== itemCode || !mayRead(user, request)) refuse('您不能查看该申请')
  const wanted = request.form() as Wanted
  const approvalStatus = stateOf(world, request)
  const isDone = approvalStatus === 5
  const decision = steps.at(-1)!.decision
  return {
    id: idOf(request),
    processInstanceId,
    approvalStatus,
    createTime: writeTime(started),
    workCode: applicant.workCode,
    userAvatar: avatarOf(applicant),
    sex: applicant.woman ? 2 : 1,
    deptName: departmentName(applicant),
    postName: applicant.post.name,
    checkInTypeStr: '长期',
    isSingle: 1,
    normalAttach: '',
    ...stayOf(world, applicant),
    ...isDone && { handleTime: writeTime(new Date(decision!.at.getTime() + hasHandled)), handleBy: decision!.by.name },
    ...fieldsOf({ ...wanted, applicant, isDone, applyAttachIds: wanted.isSingle === 2 ? 'photo-5' : '' }),
  }
}

/** The record of an application, beside its request. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`

export default endpoints({
  'GET hostel/hostelCheckInApplication/mobileDetails/{id}': application('P004', ({ applicant: { name, phone }, day, isSingle, applyDesc, applyAttachIds, isDone }) =>
    ({ workName: name, contactPhone: phone, applyDesc, isSingle, applyStartDate: day, applyAttachIds, ...isDone && { startDate: day } })),

  'GET hostel/hostelCheckOutApplication/{id}': application('P006', ({ applicant: { name, phone }, day, applyDesc, isDone }) =>
    ({ workName: name, contactPhone: phone, applyDesc, expectTime: day, ...isDone && { endDate: day } })),

  'GET hostel/hostelCheckInChange/mobile/{id}': application('P009', ({ applicant: { name, phone }, day, isSingle, applyDesc, applyAttachIds, isDone }) =>
    ({ userName: name, phone, applyIsSingle: isSingle, applyStartDate: day, changeReason: applyDesc, applyAttachIds, ...isDone && { changeStartDate: day } })),
})

/*
 * Shows one application about a dormitory room, of three kinds that share a single reader. The
 * reader finds the request, checks its kind and the right to read it, works out its state and the
 * stay it concerns, and builds the common fields. Each endpoint then adds the names that its own
 * kind uses. Nothing is changed here.
 */
import { writeDay, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { handledAt, parkAsked, stayAskedAbout, stayFrom, type Wanted } from './dormitory/moves'
import { parkOf, stayRow } from './dormitory/stays'
import { mayRead } from './ownRequests'
import { avatarOf, departmentName, type Person } from './people'
import { Status, statusOf, type Request } from './workflow/request'
import { requestBy } from './workflow/store'

/** As its dictionary numbers them. */
function stateOf(world: World, request: Request) {
  const status = statusOf(request)
  // An agreed request has two states: 2 until the moment it is handled, and 5 from then on. The
  // answer can therefore change with the clock alone.
  if (status === Status.done) return handledAt(request)! <= world.now() ? 5 : 2
  return { [Status.inApproval]: 1, [Status.rejected]: 3, [Status.withdrawn]: 4 }[status]
}

interface Asked extends Wanted { applicant: Person; applyAttachIds: string; /** When it was seen to. */ doneOn?: string }

/** An application with the names that its kind has for what was asked. */
const application = (itemCode: string, fieldsOf: (asked: Asked) => object) => ({ world, user, params }: SignedInCall<'{id}'>) => {
  // Takes the record's id, which idOf makes by putting H in front, as well as the bare id of the
  // request.
  const request = requestBy(world, params.id.replace(/^H/, ''))
  const { applicant, processInstanceId, started, steps } = request
  // The kind has to match as well, so an application opens only under the endpoint of its own
  // kind.
  if (request.itemCode !== itemCode || !mayRead(user, request)) refuse('您不能查看该申请')
  const wanted = request.form() as Wanted
  const approvalStatus = stateOf(world, request)
  // Agreed is not enough: the time of handling, who did it and doneOn appear only once the state
  // is 5.
  const isDone = approvalStatus === 5
  // P004 asks for a new stay, which comes from the request itself; the other kinds are about a
  // stay somebody has. Either may be missing, and then the park comes from the request.
  const stay = itemCode === 'P004' ? stayFrom(world, request) : stayAskedAbout(world, request)
  // Order matters in this object: the stay's row goes first so that the application's own id and
  // fields replace those of the same name, and the names of the kind go last and win over both.
  return {
    ...stay && stayRow(world, stay),
    id: idOf(request),
    processInstanceId,
    approvalStatus,
    createTime: writeTime(started),
    workCode: applicant.workCode,
    userAvatar: avatarOf(applicant),
    sex: applicant.woman ? 2 : 1,
    deptName: departmentName(applicant),
    postName: applicant.post.name,
    parkName: stay ? parkOf(stay).parkName : parkAsked(request).parkName,
    checkInTypeStr: wanted.kind ?? stay?.kind ?? '长期',
    roomType: stay?.room.type,
    normalAttach: wanted.normalAttach ?? '',
    ...isDone && { handleTime: writeTime(handledAt(request)!), handleBy: steps.at(-1)!.decision!.by.name },
    ...fieldsOf({ applyAttachIds: wanted.isSingle === 2 ? 'photo-5' : '', ...wanted, applicant, doneOn: isDone ? writeDay(handledAt(request)!) : undefined }),
  }
}

/** The record of an application, beside its request. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`

/**
 * For a check-in, endDate is the last day asked for, shown once it is handled; for the other two
 * it is the day of handling.
 */
export default endpoints({
  'GET hostel/hostelCheckInApplication/mobileDetails/{id}': application('P004', ({ applicant: { name, phone }, day, lastDay, isSingle, applyDesc, applyAttachIds, doneOn }) =>
    ({ workName: name, contactPhone: phone, applyDesc, isSingle, applyStartDate: day, applyEndDate: lastDay, applyAttachIds, endDate: doneOn && lastDay })),

  'GET hostel/hostelCheckOutApplication/{id}': application('P006', ({ applicant: { name, phone }, day, applyDesc, doneOn }) =>
    ({ workName: name, contactPhone: phone, applyDesc, expectTime: day, endDate: doneOn })),

  'GET hostel/hostelCheckInChange/mobile/{id}': application('P009', ({ applicant: { name, phone }, day, isSingle, applyDesc, applyAttachIds, doneOn }) =>
    ({ userName: name, phone, applyIsSingle: isSingle, applyStartDate: day, changeReason: applyDesc, applyAttachIds, endDate: doneOn, changeStartDate: doneOn })),
})

/*
 * Takes in repair reports for dormitory rooms (kind 1) and public areas (kind 2), lists and counts
 * them, and records how they were mended. A report has no field for its kind in the response
 * mapping: whether it has a room decides. Reports sit in one shared list in the world; a new one
 * is open until the handling endpoint adds the result, which then sets its status to 1. Reporters
 * reach their own reports, while other readers need the right for the kind.
 */
import { readTime, writeTime } from '../clock'
import { chosen, endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import { dictionaries } from '../world/app/dictionaries'
import { fullNameOf, roomBy } from '../world/dormitory/estate'
import { type Kind, kindOf, mayRead, mend, type Report, reportBy, reports, reportsFor } from '../world/dormitory/repairs'
import { checkOwn, isAdministrator, residentsOf } from '../world/dormitory/stays'
import { employee, type Person, personBy } from '../world/people/people'

/**
 * Room reports carry the room and its fault, the others an area and a place. The handling fields
 * appear once the report is mended; until then the spread of an undefined value adds nothing.
 */
function row({ id, reporter, at, room, area, place, fault, damage, text, files, mended }: Report) {
  return {
    id,
    repairType: room ? 1 : 2,
    syncJobNumber: reporter.workCode,
    workName: reporter.name,
    ...(room
      ? { roomCode: room.code, roomName: fullNameOf(room), roomRepairType: Number(fault) }
      : { buildingType: Number(area), locationName: place }),
    isPerson: Number(damage),
    repairDesc: text,
    repairAttachIds: files,
    reportTime: writeTime(at),
    createTime: writeTime(at),
    handleStatus: mended ? 1 : 0,
    ...(mended && {
      handleTime: writeTime(mended.at),
      handleDesc: mended.result,
      handleAttachIds: mended.files,
      handleWorkName: mended.by,
      handlerWorkName: mended.by,
      handlerWorkType: mended.isByOutsider ? 1 : 0,
      handlerWorkPhone: mended.phone,
      cost: mended.cost,
    }),
  }
}

type Query = Record<string, string | undefined>

/**
 * Builds a predicate from the query, for use in filter. Absent filters let everything pass, and
 * the time limits are exact and inclusive, not rounded to days.
 */
const matches = ({ handleStatus, reportStartTime, reportEndTime }: Query) => ({ at, mended }: Report) =>
  (!handleStatus || handleStatus === (mended ? '1' : '0'))
  && (!reportStartTime || at >= readTime(reportStartTime)) && (!reportEndTime || at <= readTime(reportEndTime))

/**
 * The right for the kind is checked before anything is read; reportsFor then narrows the reports
 * to those for this user, and filters and paging follow.
 */
function listFor(world: World, user: Person, kind: Kind, query: Query) {
  if (!mayRead(user, kind)) refuse('您没有查看报修的权限')
  return pageOf(reportsFor(world, user, kind).filter(matches(query)), query, row)
}

/**
 * Null, undefined and blank text are refused. Other values come back as a string with their blanks
 * kept.
 */
const required = (text: unknown, reason: string) => String(text ?? '').trim() ? String(text) : refuse(reason)

export default endpoints({
  'POST hostel/hostelRepairInfoApp': ({ world, user, body }) => {
    const kind = chosen(body.repairType, 1, 2)
    // The shared fields are checked while this object is built, so a missing text or photo is
    // refused before anything is stored. The id follows from the list's length, which works as
    // long as no report is removed.
    const common = {
      id: String(60_001 + reports(world).length), reporter: user, at: world.now(),
      damage: String(body.isPerson), text: required(body.repairDesc, '请填写故障描述'), files: required(body.repairAttachIds, '请上传故障图片'),
    }
    // `void` drops the new length that push returns, so this branch answers nothing, just like the
    // other one.
    if (kind === 2)
      return void reports(world).push({ ...common, area: String(body.buildingType), place: required(body.locationName, '请填写故障地点') })
    const room = roomBy(world, body.roomCode)
    if (!isAdministrator(user) && !residentsOf(world, room).includes(user)) refuse('只能报修自己的房间')
    // The fault is kept as a string because the statistics compare it with the string values of
    // the dictionary.
    reports(world).push({ ...common, room, fault: String(body.roomRepairType) })
  },

  'GET hostel/hostelRepairInfoApp/apartmentPage': ({ world, user, query }) => {
    const { jobNumber = user.workCode, repairType } = query
    checkOwn(user, { workCode: jobNumber })
    // Reports are appended as they come in, so reversing the filtered copy puts the newest first.
    const own = reports(world).filter(
      report => report.reporter.workCode === jobNumber && (!repairType || String(kindOf(report)) === repairType),
    )
    return pageOf(own.filter(matches(query)).reverse(), query, row)
  },

  'GET hostel/hostelRepairInfoApp/details/{id}': ({ world, user, params }) => {
    const report = reportBy(world, params.id)
    // The right for the kind isn't enough by itself: the report must also be among those that
    // reportsFor gives this user.
    const isForUser = report.reporter === user
      || (mayRead(user, kindOf(report)) && reportsFor(world, user, kindOf(report)).includes(report))
    if (!isForUser) refuse('您不能查看他人的报修')
    return row(report)
  },

  'GET hostel/hostelRepairInfo/apartmentPage': ({ world, user, query }) => listFor(world, user, 1, query),
  'GET hostel/hostelRepairInfo/publicPage': ({ world, user, query }) => listFor(world, user, 2, query),

  'GET hostel/hostelRepairInfo/statistics': ({ world, user, query: { repairType, yearMonth = '' } }) => {
    const kind = chosen(Number(repairType), 1, 2)
    if (!mayRead(user, kind)) refuse('您没有查看报修的权限')
    // The hyphen closes the month, so 2024-1 doesn't match times in 2024-12.
    const inMonth = reportsFor(world, user, kind).filter(({ at }) => writeTime(at).startsWith(`${yearMonth}-`))
    // Each dictionary entry gets a row, even with a count of 0. Room reports are counted by fault;
    // the others have no fault and are counted by area.
    return dictionaries[kind === 1 ? 'fault_type' : 'public_area_type']!.map(({ value, label }) =>
      ({ code: Number(value), desc: label, count: inMonth.filter(({ fault, area }) => (fault ?? area) === value).length }))
  },

  'PUT hostel/hostelRepairInfo/handle': ({ world, user, body }) => {
    const { repairId, userType, workCode, workName, workPhone, handleCost, handleDesc, handleAttachIds } = body
    const isByOutsider = chosen(userType, 0, 1) === 1
    if (!isByOutsider && !personBy(world, 'workCode', workCode)) refuse('未找到该工号的员工')
    // An empty cost is accepted. Text that isn't a number becomes NaN, fails the comparison and is
    // refused, as are negative costs.
    if (handleCost && !(Number(handleCost) >= 0)) refuse('维修费用无效')
    // The name and the result are checked while the arguments are built, so mend isn't called if
    // either is blank.
    mend(world, user, reportBy(world, repairId), {
      by: required(workName, '请填写维修人姓名'), isByOutsider, phone: workPhone ?? '', cost: handleCost ?? '',
      result: required(handleDesc, '请填写处理结果'), files: handleAttachIds ?? '',
    })
  },

  'GET hostel/hostelCheckIn/getEmployeeInfo': ({ world, user, query: { workCode = '' } }) => {
    checkOwn(user, { workCode })
    const { name, phone } = employee(world, workCode)
    return { workCode, workName: name, contactPhone: phone }
  },
})

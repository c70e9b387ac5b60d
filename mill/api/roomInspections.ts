/*
 * Answers questions about dormitory rooms: their inspections, the plans behind these, their
 * residents and meter balance, and also a person's shifts. Inspections live in one shared list in
 * the world, to which a new inspection is appended and in which feedback is added to an existing
 * entry. Statistics, levels and the progress of plans aren't stored but worked out from that list
 * at each read. Access comes either from a permission code or from a tie to the room through a
 * stay.
 */
import { readTime, writeDay, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import { roomBy, roomName } from '../world/dormitory/estate'
import { inspectionsByRoom, type Inspection, inspections, levelOf, type Plan, plansIn } from '../world/dormitory/inspections'
import { meterAt } from '../world/dormitory/meters'
import { stays } from '../world/dormitory/moves'
import { hasLivedIn, isAdministrator, residentsOf } from '../world/dormitory/stays'
import { employee, type Person } from '../world/people/people'
import { shiftRowsIn } from '../world/shifts/roster'

/**
 * One matching code is enough. A person without a permission list counts as having none.
 */
const hasPermission = ({ permissions = [] }: Person, ...codes: string[]) => codes.some(code => permissions.includes(code))
const mayRead = (user: Person) => hasPermission(user, 'HqglyApartmentInspection')

/**
 * The feedback fields are empty strings until a resident has answered, so the response has the
 * same keys before and after.
 */
function row({ id, room, at, inspector, score, opinion, points, answer }: Inspection) {
  return {
    id,
    inspectTime: writeTime(at),
    buildingCode: room.code,
    buildingName: roomName(room),
    buildingLocationName: room.building.locationName,
    score,
    resultLevel: levelOf({ score }),
    inspectOpinion: opinion,
    inspectUserWorkName: inspector.name,
    feedbackUserWorkCode: answer?.by.workCode ?? '',
    feedbackContent: answer?.text ?? '',
    feedbackMaterial: answer?.files ?? '',
    items: points,
  }
}

/**
 * Rooms are counted once, levels once per inspection. A room inspected twice, with levels 1 and 3,
 * gives a roomCount of 1 and the counts 1, 0, 1.
 */
const statisticsOf = (found: Inspection[]) => ({
  roomCount: new Set(found.map(({ room }) => room)).size,
  items: ['1', '2', '3'].map(resultLevel => ({ resultLevel, count: found.filter(one => levelOf(one) === resultLevel).length })),
})

type Query = Record<string, string | undefined>

/** The room inspections that match all given filters, newest first. */
const requestedInspections = (
  world: World,
  { searchMonth, startTime, endTime, parkId, buildingLocation, buildingId, buildingCode }: Query,
) =>
  inspections(world)
    .filter(({ at, room: { code, building } }) => {
      // Days are compared as strings, so a time part in the limits is cut off: 2024-05-01 08:00:00
      // becomes 2024-05-01, and both end days are included. An absent filter lets everything pass.
      // The closing reverse gives newest first because inspections are appended in order of time;
      // it works on the filtered copy, not on the stored list.
      const day = writeDay(at)
      return (
        (!searchMonth || day.startsWith(searchMonth))
        && (!startTime || day >= startTime.slice(0, 10))
        && (!endTime || day <= endTime.slice(0, 10))
        && (!parkId || String(building.park.id) === parkId)
        && (!buildingLocation || building.location === buildingLocation)
        && (!buildingId || String(building.id) === buildingId)
        && (!buildingCode || code === buildingCode)
      )
    })
    .reverse()

function inRoom(world: World, user: Person, query: Query) {
  // A user without the reading right has to name a room. Without that condition the query would
  // have no room filter and would return the inspections of other rooms too.
  if (!mayRead(user) && !(query.buildingCode && hasLivedIn(world, user, roomBy(world, query.buildingCode)))) refuse('您不能查看该房间的检查')
  return requestedInspections(world, query)
}

/**
 * Tells whether the person had a stay in the room at the inspection. The start is compared by day,
 * the end by exact time: someone who moves in at 15:00 counts for an inspection at 10:00 that day,
 * someone who left at 09:00 doesn't. A stay without an end is still running.
 */
const hasLivedThere = (world: World, user: Person, { room, at }: Inspection) =>
  stays(world).some(
    stay => stay.person === user && stay.room === room && writeDay(stay.begins) <= writeDay(at) && !(stay.ends && stay.ends < at),
  )

/**
 * Only the month is passed on; other filters in the query have no effect here. No right is
 * checked, since the result is already limited to the user's own stays.
 */
const ownInspections = (world: World, user: Person, query: Query) =>
  requestedInspections(world, { searchMonth: query.searchMonth }).filter(one => hasLivedThere(world, user, one))

/**
 * Stored ids are strings, so an id sent as a number is converted before the comparison.
 */
const inspectionBy = (world: World, id: unknown) => inspections(world).find(one => one.id === String(id)) ?? refuse('检查记录不存在')

function planRow(world: World, plan: Plan) {
  const { id, title, type, park, building, from, to, rooms } = plan
  const found = inspectionsByRoom(world, plan)
  const done = rooms.filter(room => found.has(room)).length
  // With ten rooms, none inspected gives 0, four give 1 and ten give 2. The comparison with the
  // total comes first, so a plan without rooms counts as complete.
  const status = done === rooms.length ? 2 : done ? 1 : 0
  return {
    id, title, inspectType: type, parkId: park.id,
    planStartDate: writeDay(from),
    planEndDate: writeDay(to),
    buildingLocation: building?.location ?? '',
    totalCount: rooms.length,
    completedCount: done,
    status,
    inspectUsers: [...new Set([...found.values()].map(({ inspector }) => inspector.name))].map(workName => ({ workName })),
  }
}

/**
 * The first six characters of a plan id are its year and month, which tell where to search: an id
 * that starts with 202405 is looked up among the plans of 2024-05-01.
 */
const planBy = (world: World, id = '') =>
  plansIn(world, readTime(`${id.slice(0, 4)}-${id.slice(4, 6)}-01`)).find(plan => plan.id === id) ?? refuse('检查计划不存在')

/**
 * Gives true or refuses, so callers can use it as a plain statement.
 */
const checkPlans = (user: Person) => hasPermission(user, 'HqglyApartmentInspectionPlan') || refuse('您没有查看检查计划的权限')

export default endpoints({
  // The shifts that a person works in a month. Only dormitory administrators may read those of another person.
  'GET mesmultidata/ZelShiftSchedule/month/user/list': ({ world, user, query: { yearMonth, workCode = user.workCode } }) => {
    if (workCode !== user.workCode && !user.permissions?.length) refuse('您不能查看他人的排班')
    const person = employee(world, workCode)
    // The group belongs to the person, so each row of the month carries the same one.
    return shiftRowsIn(world, person, yearMonth).map(row => ({ ...row, shiftGroupCode: person.group }))
  },

  'GET thirdparty/hydropowerMeterLiveReading/meterLiveReading': ({ world, user, query }) => {
    const room = roomBy(world, query.roomCode)
    if (!isAdministrator(user) && !hasLivedIn(world, user, room)) refuse('您不能查看该房间')
    return { balance: meterAt(world, room).balance }
  },

  'GET hostel/hostelInspect/page': ({ world, user, query }) =>
    mayRead(user) ? pageOf(requestedInspections(world, query), query, row) : refuse('您没有查看检查的权限'),
  'GET hostel/hostelInspectApp/statistics': ({ world, user, query }) => statisticsOf(inRoom(world, user, query)),
  'GET hostel/hostelInspectApp/roomInspectedRecord': ({ world, user, query }) => ({ records: inRoom(world, user, query).map(row) }),
  'GET hostel/hostelInspectApp/employeeStatistics': ({ world, user, query }) => statisticsOf(ownInspections(world, user, query)),
  'GET hostel/hostelInspectApp/employeeInspectedRecord': ({ world, user, query }) => ({ records: ownInspections(world, user, query).map(row) }),

  'GET hostel/hostelInspectApp/details/{id}': ({ world, user, params }) => {
    // The inspection has to be found first, because its room decides whether a user without the
    // reading right may see it.
    const inspection = inspectionBy(world, params.id)
    if (!mayRead(user) && !hasLivedIn(world, user, inspection.room)) refuse('您不能查看该房间的检查')
    return row(inspection)
  },

  'POST hostel/hostelInspectApp': ({ world, user, body }) => {
    const { inspectPlanId, inspectPlanDetailId, items, inspectOpinion, score } = body
    const isPlanned = inspectPlanId || inspectPlanDetailId
    // For a planned inspection either of the two codes is enough, since hasPermission asks for one
    // match.
    if (!hasPermission(user, 'HqglyApartmentInspectionHandle', ...(isPlanned ? ['HqglyApartmentInspectionPlan'] : []))) refuse('您没有检查宿舍的权限')
    const room = roomBy(world, body.buildingCode)
    // A detail id is the plan id and the room code joined by a hyphen, as the plan details
    // endpoint builds it. The split relies on neither part containing a hyphen. Without a detail
    // id, the plan comes from inspectPlanId and the room from the body.
    const [planOfDetail, roomOfDetail] = inspectPlanDetailId ? String(inspectPlanDetailId).split('-') : [inspectPlanId, room.code]
    const plan = isPlanned ? planBy(world, planOfDetail) : undefined
    const isInPlan = plan?.rooms.includes(room)
    // With a detail id, the room must be in the plan and match the id. With a plan id alone, a
    // room outside the plan isn't refused; its inspection is stored without a plan.
    if (inspectPlanDetailId && !(isInPlan && roomOfDetail === room.code)) refuse('该房间不在检查计划内')
    // Within a plan each room can be inspected once. Inspections without a plan may be repeated.
    const earlier = plan && inspectionsByRoom(world, plan).get(room)
    if (earlier) refuse(`该房间已由${earlier.inspector.name}检查`)
    // Number.isInteger also refuses numbers sent as text. Both 0 and 100 are valid.
    if (!Number.isInteger(score) || score < 0 || score > 100) refuse('检查评分请输入0-100整数')
    if (!String(inspectOpinion ?? '').trim()) refuse('请输入检查人反馈')
    // The id follows from the length of the list: with five entries the next one is 80006. Ids
    // stay unique as long as no entry is removed. Appending also keeps the order of time that the
    // newest-first lists need.
    inspections(world).push({
      id: String(80_001 + inspections(world).length),
      room,
      at: world.now(),
      inspector: user,
      score,
      opinion: inspectOpinion,
      plan: isInPlan ? plan : undefined,
      points: ((items as { opinion: string, files?: string | null }[]) ?? []).map(({ opinion, files }) => ({
        opinion,
        remark: '',
        files: files ?? '',
      })),
    })
  },

  'POST hostel/hostelInspectApp/feedback': ({ world, user, body }) => {
    const inspection = inspectionBy(world, body.id)
    // Current residents may answer even if they moved in after the inspection, and former ones if
    // their stay covered it.
    if (!residentsOf(world, inspection.room).includes(user) && !hasLivedThere(world, user, inspection)) refuse('只有该房间的入住人可以反馈')
    if (inspection.answer) refuse(`${inspection.answer.by.name}已反馈`)
    if (!String(body.feedbackContent ?? '').trim() || !body.feedbackMaterial) refuse('请填写反馈并上传整改材料')
    // Changes the stored inspection itself, so later reads show the answer. The check above allows
    // one answer per inspection.
    inspection.answer = { by: user, text: body.feedbackContent, files: body.feedbackMaterial }
  },

  // The plans for room inspections that overlap the requested days.
  'GET hostel/hostelInspectPlan/list': ({ world, user, query }) => {
    checkPlans(user)
    const [from, to] = [readTime(query.planStartDate), readTime(query.planEndDate)]
    // Covers one month before the first day to one month after the last, so that plans reaching
    // over a month's end are found. From 2024-12-10 to 2025-01-20 the length is 12 + 0 - 11 + 3 =
    // 4: November to February. Date carries month numbers below 0 or above 11 into the
    // neighbouring year.
    const months = Array.from(
      { length: (to.getFullYear() - from.getFullYear()) * 12 + to.getMonth() - from.getMonth() + 3 },
      (_, place) => new Date(from.getFullYear(), from.getMonth() - 1 + place, 1),
    )
    // A plan overlaps if it starts no later than the last day and ends no earlier than the first.
    // Plans without a building drop out as soon as a building location is asked for.
    return months
      .flatMap(month => plansIn(world, month))
      .filter(plan => writeDay(plan.from) <= writeDay(to) && writeDay(plan.to) >= writeDay(from))
      .filter(
        ({ park, type, building }) =>
          (!query.parkId || String(park.id) === query.parkId)
          && (!query.inspectType || type === query.inspectType)
          && (!query.buildingLocation || building?.location === query.buildingLocation),
      )
      .map(plan => planRow(world, plan))
  },

  'GET hostel/hostelInspectPlan/{id}': ({ world, user, params }) => {
    checkPlans(user)
    const plan = planBy(world, params.id)
    const done = inspectionsByRoom(world, plan)
    return {
      ...planRow(world, plan),
      detailList: plan.rooms.map(room => {
        // The id built here is what the client sends back as inspectPlanDetailId when it saves the
        // inspection of this room.
        const inspection = done.get(room)
        return {
          id: `${plan.id}-${room.code}`,
          inspectId: inspection?.id ?? '',
          status: inspection ? 1 : 0,
          buildingLocationCode: room.building.location,
          buildingLocationName: room.building.locationName,
          buildingId: room.building.id,
          buildingName: room.building.name,
          roomCode: room.code,
          roomName: room.name,
        }
      }),
    }
  },

  'GET hostel/hostelCheckIn/getCheckInByRoomCode': ({ world, user, query }) => {
    const room = roomBy(world, query.roomCode)
    if (!isAdministrator(user) && !hasLivedIn(world, user, room)) refuse('您不能查看该房间')
    return residentsOf(world, room).map(({ name, workCode, factory }) => ({ workName: name, workCode, factoryCode: factory.factoryCode }))
  },
})

import { latestFirst, readTime, writeDay, writeSeconds, writeTime } from '../clock'
import { type CareType, careTypes } from '../data/care'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../lists'
import { canBegin, type Care, isIn } from '../world/care/care'
import { canCare, careBy, carePlanned, careTaken, dayTaken, doneBefore, isLate, keep } from '../world/care/store'
import { plateOf } from '../world/machines/machines'
import { workProcedureNameOf } from '../world/machines/processes'
import { memberRows, type Person, requestedFactory } from '../world/people/people'
import { daysOfMonth } from '../world/shifts/roster'
import { ranked } from '../world/tasks/workers'
import { timesOf } from '../world/wipings/measures'
import { dayOfWork, workshopsOf } from '../world/wipings/store'

type Call = SignedInCall

const nameOf = ({ machine, item }: Care) => `${plateOf(machine)}号机台${item.name}`

/**
 * The status of a care order as the user sees it: 1 open, 2 under way, 3 done. A worker who may join the order sees
 * it as open until joining it, even if others have already begun.
 */
function statusFor(care: Care, user: Person) {
  if (care.done) return 3
  return canCare(care, user) ? (isIn(care, user) ? 2 : 1) : care.members.length ? 2 : 1
}

function careRow({ world, user }: Call, care: Care) {
  const { id, machine, item, from, to, wiping, members, done } = care
  const today = dayOfWork(world, world.now())
  return {
    taskId: id,
    machineNo: machine.machineNo,
    machineName: machine.machineName,
    workProcedureId: machine.process.id,
    workProcedureName: workProcedureNameOf(machine.process),
    itemType: item.type,
    itemTypeName: careTypes[item.type],
    itemName: item.name,
    displayStatus: statusFor(care, user),
    status: done ? 1 : 0,
    overdue: isLate(world, care),
    imminentOverdue: !done && to === today,
    joinCount: members.length,
    started: canBegin(care, today),
    wipingStartTime: writeTime(wiping?.started),
    planStartDate: from,
    planEndDate: to,
    joinDate: dayTaken(world, care),
    actualMaintainDate: done && dayOfWork(world, done),
    maintainUserCount: members.length,
  }
}

/** The first and the last day that the request asks for. Both are the same unless it asks for a month. */
function requestedDays({ query: { workDate, yearMonth } }: Call): [string, string] {
  if (workDate) return [writeDay(readTime(workDate.slice(0, 10))), writeDay(readTime(workDate.slice(0, 10)))]
  const days = daysOfMonth(yearMonth!)
  return [days[0]!, days.at(-1)!]
}

const isOfRequestedProcess = ({ query }: Call, { machine }: Care) => !query.workProcedureId || machine.process.id === query.workProcedureId

/**
 * Returns the sort key of a care order. The user's own running orders come first, then orders that can be started,
 * then orders for later days, then finished ones. Within each group, late orders come first.
 */
function rankOf(call: Call, care: Care) {
  const { world, user } = call
  const isOpen = !care.done && canBegin(care, dayOfWork(world, world.now()))
  const rank = care.done ? 3 : isIn(care, user) ? 0 : isOpen ? 1 : 2
  return rank * 2 + (isLate(world, care) ? 0 : 1)
}

const inOrder = (call: Call, all: Care[]) => all.sort((one, other) =>
  rankOf(call, one) - rankOf(call, other) || (other.done?.getTime() ?? 0) - (one.done?.getTime() ?? 0))

const plannedFor = (call: Call, [from, to] = requestedDays(call)) =>
  inOrder(
    call,
    workshopsOf(call.world, call.user)
      .flatMap(workshop => carePlanned(call.world, workshop, from, to))
      .filter(care => isOfRequestedProcess(call, care)),
  )

const takenFor = (call: Call, [from, to] = requestedDays(call)) =>
  inOrder(call, workshopsOf(call.world, call.user).flatMap(workshop => careTaken(call.world, workshop, from, to)))

const page = (call: Call, all: readonly Care[]) => pageOf(all, call.query, care => careRow(call, care))

/** Counts care orders: all of them, and those of each type. `nameOf` returns the name of the response field for a type. */
const countByType = (all: readonly Care[], nameOf: (type: string) => string) =>
  Object.fromEntries(
    ['', 'BuBao', 'ComponentReplacement', 'EquipmentLubrication'].map((name, type) => [
      nameOf(name),
      all.filter(({ item }) => !type || item.type === (type as CareType)).length,
    ]),
  )

const lowerFirst = (name: string) => name[0]!.toLowerCase() + name.slice(1)
const isDone = ({ done }: Care) => done !== undefined

const takenCounts = (call: Call) => {
  const all = takenFor(call)
  return { ...countByType(all, type => lowerFirst(`${type}AcceptCount`)), ...countByType(all.filter(isDone), type => lowerFirst(`${type}CompleteCount`)) }
}

/**
 * The care orders that were completed in the month of the requested day, latest first. They are all among the orders
 * of this month, since a late order is also listed on the day of its completion.
 */
function doneInMonth(call: Call) {
  const month = requestedDays(call)[0].slice(0, 7)
  return plannedFor(call, requestedDays({ ...call, query: { yearMonth: month } }))
    .filter(({ done }) => done && dayOfWork(call.world, done).startsWith(month))
    .sort(latestFirst(({ done }) => done!))
}

/**
 * The care orders of a mill that were begun on the requested day. `ranking` ranks the people by their number of
 * orders, `ofOne` returns the orders of one person.
 */
function workOfDay(call: Call, test: (care: Care) => boolean = () => true) {
  const factory = requestedFactory(call)
  const orders = takenFor(call).filter(care => care.workshop.factory === factory && test(care))
  return {
    ranking() {
      const people = new Set(orders.flatMap(({ members }) => members.map(({ person }) => person)))
      return ranked([...people].map(person => [person, orders.filter(care => isIn(care, person)).length] as const))
        .map(({ rankNo, jobNumber, userName, total }) => ({ sortNo: rankNo, jobNumber, userName, count: total }))
    },
    ofOne: () =>
      orders
        .filter(({ members }) => members.some(({ person }) => person.workCode === call.query.jobNumber))
        .map(care => careRow(call, care)),
  }
}

/** Finds a care order by its id. Refuses users from other workshops. */
function careFor({ world, user }: Call, id: string): Care {
  const care = careBy(world, id)
  return care && workshopsOf(world, user).includes(care.workshop) ? care : refuse('未找到该保养任务')
}

/** Finds an unfinished care order that the user has joined. */
function ownCare(call: Call, id: string): Care {
  const care = careFor(call, id)
  if (care.done) refuse(`${nameOf(care)}已由${care.members.map(({ person }) => person.name).join('、')}完成`)
  return isIn(care, call.user) ? care : refuse('您还没有加入该保养')
}

export default endpoints({
  'GET mesmultidata/maintainTask/{jobType}/accept/stat': call => countByType(plannedFor(call), type => lowerFirst(`${type}PlanCount`)),
  'GET mesmultidata/maintainTask/{jobType}/accept/page': call => page(call, plannedFor(call)),

  'GET mesmultidata/maintainTask/{jobType}/plan/stat': call =>
    countByType(plannedFor(call), type => `${call.query.workDate ? 'day' : 'month'}${type || 'Total'}Count`),
  'GET mesmultidata/maintainTask/{jobType}/plan/page': call => page(call, plannedFor(call)),

  'GET mesmultidata/maintainTask/{jobType}/acceptCompleted/month/stat': takenCounts,
  'GET mesmultidata/maintainTask/{jobType}/acceptCompleted/month/page': call => page(call, takenFor(call)),
  'GET mesmultidata/maintainTask/{jobType}/acceptCompleted/day/stat': takenCounts,
  'GET mesmultidata/maintainTask/{jobType}/acceptCompleted/day/page': call => page(call, takenFor(call)),

  /** Counts the care orders completed on a day, and those completed in its month. */
  'GET mesmultidata/maintainTask/{jobType}/completed/stat': call => {
    const [day] = requestedDays(call)
    const all = doneInMonth(call)
    return {
      ...countByType(all, type => `month${type}CompletedCount`),
      ...countByType(all.filter(({ done }) => dayOfWork(call.world, done!) === day), type => `day${type}CompletedCount`),
    }
  },
  'GET mesmultidata/maintainTask/{jobType}/completed/page': call => page(call, doneInMonth(call)),

  /**
   * Counts the planned, the begun and the finished care orders of a day and of its month: for all processes together,
   * and for each one.
   */
  'GET mesmultidata/maintainTask/{jobType}/home/stat': call => {
    const [day] = requestedDays(call)
    const month = requestedDays({ ...call, query: { yearMonth: day.slice(0, 7) } })
    const lists = { day: [plannedFor(call), takenFor(call)], month: [plannedFor(call, month), takenFor(call, month)] } as const
    const counts = (test: (care: Care) => boolean) => Object.fromEntries(Object.entries(lists).flatMap(([span, [planned, taken]]) => [
      [`${span}PlanCount`, planned.filter(test).length],
      [`${span}AcceptCount`, taken.filter(test).length],
      [`${span}CompleteCount`, taken.filter(care => isDone(care) && test(care)).length],
    ]))
    const processes = new Set([...lists.month[0], ...lists.month[1], ...lists.day[0]].map(({ machine }) => machine.process.id))
    return {
      ...counts(() => true),
      workProcedureStatistics: [...processes].map(id => ({ workProcedureId: id, ...counts(({ machine }) => machine.process.id === id) })),
    }
  },

  'GET mesmultidata/maintainTask/accept/rank/list': call => workOfDay(call).ranking(),
  'GET mesmultidata/maintainTask/accept/rank/detail': call => workOfDay(call).ofOne(),
  'GET mesmultidata/maintainTask/complete/rank/list': call => workOfDay(call, isDone).ranking(),
  'GET mesmultidata/maintainTask/complete/rank/detail': call => workOfDay(call, isDone).ofOne(),

  'GET mesmultidata/maintainTask/detail/{id}': call => {
    const { world } = call
    const care = careFor(call, call.params.id)
    const { id, machine, members: [first], from, to, done, wiping } = care
    const { wipeCarTime, ...wipingTimes } = wiping ? timesOf(world, wiping) : {}
    return {
      taskId: id,
      machineNo: plateOf(machine),
      workProcedureName: workProcedureNameOf(machine.process),
      isWiping: wiping !== undefined,
      ...wipingTimes,
      wipingDuration: wipeCarTime,
      planStartDate: from,
      planEndDate: to,
      maintainItemDisplay: `${careTypes[care.item.type]}-${care.item.name}`,
      lastDate: doneBefore(world, care),
      actualStartTime: writeTime(first?.at),
      actualCompleteTime: writeTime(done),
      maintainDuration: done && writeSeconds((done.getTime() - first!.at.getTime()) / 1000),
      joinList: memberRows(id, care.members),
    }
  },

  'POST mesmultidata/maintainTask/{jobType}/join/{id}': call => {
    const { world, user } = call
    const care = careFor(call, call.params.id)
    if (!canCare(care, user)) refuse('您没有保养权限')
    if (care.done) refuse(`${nameOf(care)}已由${care.members.map(({ person }) => person.name).join('、')}完成`)
    if (isIn(care, user)) refuse('您已经加入')
    if (!canBegin(care, dayOfWork(world, world.now()))) refuse(care.wiping ? `${plateOf(care.machine)}号机台还没有开始揩车` : '还没有到计划日期')
    keep(world, { ...care, members: [...care.members, { person: user, at: world.now(), isUser: true }] })
  },

  'POST mesmultidata/maintainTask/{jobType}/complete/{id}': call => {
    keep(call.world, { ...ownCare(call, call.params.id), done: call.world.now() })
  },

  'POST mesmultidata/maintainTask/cancel/{id}': call => {
    const care = ownCare(call, call.params.id)
    keep(call.world, { ...care, members: care.members.filter(({ person }) => person !== call.user), givenBack: call.world.now() })
  },
})

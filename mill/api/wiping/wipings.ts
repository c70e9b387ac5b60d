/*
 * Answers the requests about wiping tasks: lists and figures for a day or month, and the steps
 * that start, join, complete, cancel or reschedule a wiping. The lists collect the wipings of the
 * user's workshops, then filter, sort and turn them into rows. The steps find a wiping with
 * `wipingFor`, directly or through `running`, refuse what the user or the state of the wiping
 * doesn't allow, and only then hand a new object to `keep`. A cancelled wiping waits again and can
 * be started anew.
 */
import { addTime, readTime, writeDay } from '../../clock'
import { endpoints, refuse, type SignedInCall } from '../../endpoints'
import { average } from '../../figures'
import type { World } from '../../world'
import { detailRow, machineRow, processOf, timedRow, wipingRow } from '../../world/wipings/rows'
import {
  dayOfWork,
  maxDuration,
  keep,
  wipingBy,
  wipingsOn,
  wipingsStarted,
  wipingsStartedIn,
  workshopsOf,
} from '../../world/wipings/store'
import { canHelp, canLead, isDone, isFrame, isIn, isRunning, statusOf, type Wiping, withElectrician } from '../../world/wipings/wiping'

/**
 * Cuts a time such as "2025-06-18 14:20:00" to its day. A missing `workDate` is refused, because
 * `readTime` can't read it.
 */
const requestedDay = ({ query }: SignedInCall) => writeDay(readTime(query.workDate?.slice(0, 10)))

const isOfRequestedProcess = ({ query }: SignedInCall, wiping: Wiping) =>
  !query.workProcedureId || processOf(wiping).id === query.workProcedureId

/**
 * Returns the sort key of a wiping. The user's own running wipings come first, then those that the user can start or
 * join, then other open ones, then finished ones.
 */
function rankOf(wiping: Wiping, { world, user }: SignedInCall) {
  const now = world.now()
  if (isRunning(wiping, now)) return isIn(wiping, user) ? 0 : canHelp(wiping, user) ? 1 : 2
  // Here the wiping is finished or still waiting. A waiting one gets 1 for a user who can lead it,
  // the same rank as a running one that the user can join.
  return isDone(wiping, now) ? 3 : canLead(wiping, user) ? 1 : 2
}

/**
 * The wipings of the requested day in the user's workshops, in the order of `rankOf`. Wipings with the same rank are
 * ordered, too: late ones come first, then waiting ones, then the latest start.
 */
function requestedWipings(call: SignedInCall): Wiping[] {
  const today = dayOfWork(call.world, call.world.now())
  // Days are compared as texts, which works because they are written from year to day with leading
  // zeros: "2025-06-09" < "2025-06-18".
  const isDelayed = ({ planned }: Wiping) => Number(planned < today)
  return workshopsOf(call.world, call.user).flatMap(workshop => wipingsOn(call.world, workshop, requestedDay(call)))
    .filter(wiping => isOfRequestedProcess(call, wiping))
    .sort((one, other) => rankOf(one, call) - rankOf(other, call) || isDelayed(other) - isDelayed(one)
      || startOf(other) - startOf(one))
}

/**
 * A wiping without a start gets the largest number, so the descending order puts it before those
 * that have started. Two waiting ones differ by 0 and stay in the order in which they were found.
 */
const startOf = ({ started }: Wiping) => started?.getTime() ?? Number.MAX_SAFE_INTEGER

const requestedRows = (call: SignedInCall) => requestedWipings(call).map(wiping => wipingRow(call.world, wiping, call.user))

/**
 * The wipings that began on the requested day or in the requested month. By default these are the wipings of the
 * user's workshops.
 */
export const startedWipingsFor = (call: SignedInCall, workshops = workshopsOf(call.world, call.user)): Wiping[] =>
  workshops.flatMap(workshop => call.query.yearMonth && !call.query.workDate
    ? wipingsStartedIn(call.world, workshop, call.query.yearMonth.slice(0, 7))
    : wipingsStarted(call.world, workshop, requestedDay(call)))

/**
 * Needs a wiping that has started. A start counts for its day of work, which `dayOfWork`
 * determines.
 */
const asPlanned = (world: World, { started, planned }: Wiping) => dayOfWork(world, started!) === planned

/**
 * The percentage of wipings that began on their planned day: two of three give 100, 100 and 0, so
 * 67. An undefined average is passed on, since rounding it would give NaN.
 */
function accuracy(world: World, some: readonly Wiping[]) {
  const share = average(some.map(wiping => asPlanned(world, wiping) ? 100 : 0))
  return share === undefined ? undefined : Math.round(share)
}

/** Finds a wiping by its id. Refuses users from other workshops. */
export function wipingFor({ world, user }: Pick<SignedInCall, 'world' | 'user'>, id: unknown): Wiping {
  const wiping = wipingBy(world, String(id))
  // An unknown id and a wiping of another workshop get the same refusal. Workshops are compared as
  // objects, so the wiping has to hold the very object that `workshopsOf` returns.
  return wiping && workshopsOf(world, user).includes(wiping.workshop) ? wiping : refuse('未找到该揩车任务')
}

const nameOf = (wiping: Wiping) => machineRow(wiping).machineName

function running(call: SignedInCall, id: string): Wiping {
  const wiping = wipingFor(call, id)
  // Looks at `started` as well, because a wiping that was started again after a cancellation still
  // has its `cancelledBy`: starting copies the old fields.
  if (!wiping.started && wiping.cancelledBy) refuse(`${nameOf(wiping)}已由${wiping.cancelledBy.name}取消揩车`)
  if (!wiping.started) refuse(`${nameOf(wiping)}还没有开始揩车`)
  if (isDone(wiping, call.world.now())) refuse(`${nameOf(wiping)}已经揩完`)
  return wiping
}

export default endpoints({
  'GET mesmultidata/wipingTask/{jobType}/list': requestedRows,

  'GET mesmultidata/wipingTask/day/list': call => ({
    taskList: requestedWipings(call).filter(wiping => call.query.iseElectricJoin !== '1' || withElectrician(wiping))
      .map(wiping => timedRow(call.world, wiping, call.user)),
  }),

  'GET mesmultidata/wipingTask/day/stat': call => {
    const all = requestedWipings(call)
    const count = (status: number) => all.filter(wiping => statusOf(wiping, call.world.now()) === status).length
    return { planCount: all.length, inProgressCount: count(1), completedCount: count(2), electricCount: all.filter(withElectrician).length }
  },

  /** The wipings that the user led or joined. */
  'GET mesmultidata/wipingTask/history/list': call =>
    startedWipingsFor(call).filter(wiping => isIn(wiping, call.user))
      .map(wiping => ({ ...wipingRow(call.world, wiping, call.user), statusDesc: undefined })),

  'GET mesmultidata/wipingTask/{jobType}/detail/{id}': call => detailRow(call, wipingFor(call, call.params.id)),

  'GET mesmultidata/wipingTask/{jobType}/accuracy/detail': call => startedWipingsFor(call).map(wiping => {
    const { machineNo, planStartDate, statusDesc, teamLeaderStartTime } = wipingRow(call.world, wiping, call.user)
    return { machineNo, planStartDate, statusDesc, teamLeaderStartTime, planType: asPlanned(call.world, wiping) ? 1 : 0 }
  }),

  'GET mesmultidata/worktable/{jobType}/wipingTaskList': call => {
    const { world, user } = call
    const day = requestedDay(call)
    // The month is that of the requested day: "2025-06-18" gives "2025-06". As `requestedDay` has
    // refused a missing `workDate` by now, `dayAccuracy` covers the day even if the request has a
    // `yearMonth`, too.
    const month = workshopsOf(world, user).flatMap(workshop => wipingsStartedIn(world, workshop, day.slice(0, 7)))
    return { taskList: requestedRows(call), dayAccuracy: accuracy(world, startedWipingsFor(call)), monthAccuracy: accuracy(world, month) }
  },

  'POST mesmultidata/wipingTask/{jobType}/start/{id}': call => {
    const { world, user } = call
    const wiping = wipingFor(call, call.params.id)
    if (!canLead(wiping, user)) refuse('请组长点开始')
    if (wiping.started) refuse(`${nameOf(wiping)}已由${wiping.leader!.name}开始揩车`)
    const now = world.now()
    // The end is set in advance, so a wiping that nobody completes still has one. Completing it
    // replaces this with the actual time.
    const finish = addTime(now, maxDuration)
    keep(world, { ...wiping, leader: user, isStartedByUser: true, started: now, finish, members: [] })
  },

  'POST mesmultidata/wipingTask/{jobType}/join/{id}': call => {
    const { world, user } = call
    const wiping = running(call, call.params.id)
    if (!canHelp(wiping, user)) refuse('您没有揩车权限')
    if (isIn(wiping, user)) refuse('您已经加入')
    keep(world, { ...wiping, members: [...wiping.members, { person: user, at: world.now() }] })
  },

  'POST mesmultidata/wipingTask/{jobType}/complete/{id}': call => {
    const wiping = running(call, call.params.id)
    if (wiping.leader !== call.user) refuse(`请${wiping.leader!.name}点完成`)
    keep(call.world, { ...wiping, finish: call.world.now() })
  },

  /** Cancels a running wiping. The machine then waits for its wiping again. */
  'POST mesmultidata/wipingTask/{jobType}/cancel/{id}': call => {
    const { world, user } = call
    const wiping = running(call, call.params.id)
    const isForeman = wiping.workshop.crew.planners.includes(user.post.roleCode) && isFrame(wiping)
    if (wiping.leader !== user && !isForeman) refuse(`请${wiping.leader!.name}取消`)
    // Takes over only these fields. A copy of the whole wiping would keep `leader`, `started` and
    // `finish`, and the machine would not wait again.
    const { id, machines, workshop, planned } = wiping
    keep(world, { id, machines, workshop, planned, members: [], putOff: world.now(), cancelledBy: user })
  },

  'POST mesmultidata/wipingTask/{jobType}/change/{id}': call => {
    const { world, user, query } = call
    const wiping = wipingFor(call, call.params.id)
    if (!wiping.workshop.crew.planners.includes(user.post.roleCode)) refuse('您不能修改揩车日期')
    if (wiping.started) refuse(`${nameOf(wiping)}已由${wiping.leader!.name}开始揩车`)
    // Reduces the text to a plain day, since `isDelayed` and `asPlanned` compare `planned` as
    // text: "2025-06-18 08:00:00" would never equal "2025-06-18".
    const planned = writeDay(readTime(query.planStartDate))
    keep(world, { ...wiping, planned, putOff: world.now() })
  },
})

import { addTime, HOUR, MINUTE, readTime, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { tenths } from '../figures'
import { workingMachines } from '../world/output/work'
import { memberRows, type Person, requestedFactory } from '../world/people/people'
import { type Change, isFinished, isMember, isStarted, membersAt } from '../world/rovingChanges/change'
import { changeBy, rovingChangers, changesOf, keep, latestFinishes, recordChange, timeToFinish } from '../world/rovingChanges/store'
import { requestedShift, shiftOf } from '../world/shifts/shifts'
import { ranked } from '../world/tasks/workers'

const tracks = 8
const rolesChangingRoving = ['XSHSG_USER', 'XSZZ_USER', 'YZBZ_USER', 'SCWNG_USER']

type Call = SignedInCall

const nameOf = ({ frame }: Change) => `${frame.machineNo}号细纱机`

/**
 * Minutes until the predicted time of a roving change, negative afterwards. Once the change has begun, the value no
 * longer changes: it is 0 or, after a late start, the negative delay.
 */
function minutesLeft({ predicted, started }: Change, now: Date) {
  if (!predicted) return 0
  const left = Math.round((predicted.getTime() - (started ?? now).getTime()) / MINUTE)
  return started ? Math.min(0, left) : left
}

/** Layers of roving left on the old bobbins. At the predicted time of the change, one and a half are left. */
function layersLeft(change: Change, now: Date) {
  const layers = tenths(1.5 + minutesLeft(change, now) / 30)
  return layers > 0 ? layers : '无纱'
}

function changeRow(change: Change, now: Date, user: Person) {
  const { id, frame, track, predicted, started, finish, members } = change
  return {
    taskId: id,
    machineNo: frame.machineNo,
    machineCode: frame.machineCode,
    trackNo: track,
    remainingDateTime: writeTime(predicted),
    remainingMinute: minutesLeft(change, now),
    timeOutMinute: Math.max(0, -minutesLeft(change, now)),
    coarseYarnLayer: layersLeft(change, now),
    startUser: members[0]?.person.name,
    taskStatus: isFinished(change, now) ? 9 : isStarted(change) ? 1 : 0,
    joinStatus: isMember(change, user, now) ? 9 : 0,
    joinStartTime: writeTime(started),
    joinNum: membersAt(change, now).length,
    finishTime: isFinished(change, now) ? writeTime(finish) : undefined,
  }
}

const startOf = ({ predicted, started }: Change) => (predicted ?? started!).getTime()

/**
 * Returns the sort key of a roving change. The user's own running changes come first, then waiting ones, then other
 * running ones, then finished ones.
 */
function rankOf(change: Change, now: Date, user: Person) {
  if (isFinished(change, now)) return 3
  if (!isStarted(change)) return 1
  return isMember(change, user, now) ? 0 : 2
}

/** Finds a roving change by its id. Refuses changes in other mills, and users whose role doesn't change roving. */
function changeFor({ world, user }: Call, id: unknown): Change {
  if (!rolesChangingRoving.includes(user.post.roleCode)) refuse('您没有换纱权限')
  const change = changeBy(world, String(id))
  return change?.frame.factory === user.factory ? change : refuse('未找到该换纱任务')
}

const readTrack = (track: unknown) => {
  const number = Number(track)
  return Number.isInteger(number) && number >= 1 && number <= tracks ? number : refuse('请选择轨道')
}

function start(call: Call, change: Change) {
  const { world, user, query } = call
  if (isStarted(change)) refuse(`${nameOf(change)}已由${change.members[0]!.person.name}开始换纱`)
  const now = world.now()
  const finish = addTime(now, timeToFinish(world.random(`button ${change.id}`)))
  keep(world, { ...change, track: readTrack(query.trackNo), started: now, finish, members: [{ person: user, at: now }] })
}

function join({ world, user }: Call, change: Change) {
  const now = world.now()
  if (!isStarted(change)) refuse(`${nameOf(change)}还没有开始换纱`)
  if (isFinished(change, now)) refuse(`${nameOf(change)}已经换完`)
  if (isMember(change, user, now)) refuse('您已经加入')
  const later = change.members.filter(({ person, at }) => at > now && person !== user)
  keep(world, { ...change, members: [...membersAt(change, now), { person: user, at: now }, ...later] })
}

/**
 * The people who took part in the roving changes of a shift: an entry for each person and change. If the requested
 * time covers two shifts, as for day workers, both are included.
 */
const countParticipants = (call: Call) => {
  const { world, query } = call
  const [first, next] = [requestedShift(call), shiftOf(world, requestedShift(call).number + 1)]
  const shifts = next.start < readTime(query.planEndTimeX) ? [first, next] : [first]
  return shifts.flatMap(shift => changesOf(world, requestedFactory(call), shift))
    .flatMap(change => membersAt(change, world.now()).map(({ person }) => ({ person, change })))
}

/** Number of intervals between roving changes that are listed for each frame. */
const intervalsShown = 8

const hoursBetween = (finishes: readonly Date[]) =>
  finishes.slice(1).map((earlier, place) => tenths((finishes[place]!.getTime() - earlier.getTime()) / HOUR))

export default endpoints({
  'GET admin/mesChangeyarnTask/getList': call => {
    const { world, user } = call
    const now = world.now()
    return changesOf(world, requestedFactory(call), requestedShift(call))
      .sort((one, other) => rankOf(one, now, user) - rankOf(other, now, user) || startOf(one) - startOf(other))
      .map(change => changeRow(change, now, user))
  },

  'GET admin/mesChangeyarnTask/{taskId}': ({ world, user, params }) => {
    const change = changeBy(world, params.taskId)
    if (!change || change.frame.factory !== user.factory) return refuse('未找到该换纱任务')
    return {
      changeyarnTask: changeRow(change, world.now(), user),
      changeyarnTaskJoinList: memberRows(change.id, membersAt(change, world.now())),
    }
  },

  /** Starts a roving change. If the request names no track, the user joins a change that a colleague has started. */
  'POST admin/mesChangeyarnTask/join': call => {
    const change = changeFor(call, call.query.taskId)
    if (call.query.trackNo) start(call, change)
    else join(call, change)
  },

  /** Records a roving change that the back end hadn't predicted. `machineCode` holds the code or the id of the frame. */
  'POST admin/mesChangeyarnTask/saveData': ({ world, user, body }) => {
    if (!rolesChangingRoving.includes(user.post.roleCode)) refuse('您没有换纱权限')
    const frame =
      workingMachines(world, user.factory, 'WP_Spinning').find(({ machineCode, machineId }) => [machineCode, machineId].includes(body.machineCode))
      ?? refuse('请选择机台')
    const started = readTime(body.joinStartTime)
    if (started > world.now()) refuse('开始时间不能晚于现在')
    const chance = world.random(`recorded ${frame.machineId} ${started.getTime()}`)
    const finish = addTime(started, timeToFinish(chance))
    recordChange(world, {
      frame,
      track: readTrack(body.trackNo),
      started,
      finish,
      members: [{ person: user, at: started }],
      ends: chance.whole(0, 14),
    })
  },

  /** Corrects the track and the start time of a roving change in which the user took part. */
  'POST admin/mesChangeyarnTask/updateTask': call => {
    const { world, user, body } = call
    const change = changeFor(call, body.taskId)
    if (!isMember(change, user, world.now())) refuse('只能更改自己参与的换纱记录')
    const started = readTime(body.joinStartTime)
    if (started > world.now()) refuse('开始时间不能晚于现在')
    if (started >= change.finish!) refuse('开始时间不能晚于完成时间')
    keep(world, { ...change, track: readTrack(body.trackNo), started })
  },

  'GET admin/mesChangeyarnTask/rank': call => {
    const all = countParticipants(call)
    const known = new Set([...rovingChangers(call.world, requestedFactory(call)), ...all.map(({ person }) => person)])
    return ranked([...known].map(person => [person, all.filter(one => one.person === person).length] as const))
      .map(({ rankNo, jobNumber, userName, total }) => ({ rank: rankNo, jobNumber, userName, count: total }))
  },

  'GET admin/mesChangeyarnTask/rank/detail': call => countParticipants(call)
    .filter(({ person }) => person.workCode === call.query.jobNumber)
    .map(({ change }) => {
      const { taskId, machineNo, machineCode, trackNo, joinStartTime, finishTime } = changeRow(change, call.world.now(), call.user)
      return { taskId, machineNo, machineCode, trackNo, startTime: joinStartTime, joinStartTime, finishTime }
    }),

  /** The hours between the last roving changes of each frame, newest first. `flag` marks intervals of less than five hours. */
  'GET admin/mesChangeyarnTask/interval': call => {
    const frames = workingMachines(call.world, requestedFactory(call), 'WP_Spinning').map(frame => {
      const hours = hoursBetween(latestFinishes(call.world, frame, intervalsShown + 1))
      return {
        machineCode: frame.machineCode,
        machineNo: frame.machineNo,
        intervals: hours.map(value => ({ value, flag: value < 5 })),
        hasBelow3Hours: hours.some(value => value < 3),
        hasBetween3And5Hours: hours.some(value => value >= 3 && value < 5),
        hasBetween5And8Hours: hours.some(value => value >= 5 && value < 8),
        shortest: Math.min(...hours),
      }
    })
    const count = (has: (frame: typeof frames[number]) => boolean) => frames.filter(has).length
    return {
      totalCount: frames.length,
      below3HoursCount: count(frame => frame.hasBelow3Hours),
      between3And5HoursCount: count(frame => frame.hasBetween3And5Hours),
      between5And8HoursCount: count(frame => frame.hasBetween5And8Hours),
      below5HoursCount: count(frame => frame.shortest < 5),
      detailList: frames.sort((one, other) => one.shortest - other.shortest).map(({ shortest: _, ...frame }) => frame),
    }
  },
})

import { MINUTE, readTime, writeSeconds, writeTime } from '../../clock'
import type { World } from '../../world'
import { plateOf } from '../machines/machines'
import { processes, workProcedureNameOf } from '../machines/processes'
import type { Person } from '../people/people'
import { measuresOf, standards, stoppedAt, timesOf } from './measures'
import { isPassed, scoresOf } from './scores'
import { dayOfWork } from './store'
import { canLead, isDone, isFrame, statusOf, type Wiping } from './wiping'

/**
 * The process under which a wiping is listed. Tail-yarn machines stand among the roving frames, so they are listed
 * under roving.
 */
export const processOf = ({ machines: [{ process }] }: Wiping) =>
  process.code === 'WP_TailYarn' ? processes.find(({ code }) => code === 'WP_Roving')! : process

const isLine = ({ machines: [{ process }] }: Wiping) => process.code === 'WP_BL'

/** The machines of a blowing line, which are wiped together. Undefined for other wipings. */
export const groupMachineList = (wiping: Wiping) => isLine(wiping)
  ? wiping.machines.map(machine => ({ machineName: machine.machineName, machineNo: `${machine.machineNo}_${plateOf(machine).slice(-1)}` }))
  : undefined

/** The response fields for the wiped machine. A blowing line is named by its number. */
export const machineRow = (wiping: Wiping) => {
  const [{ machineNo, machineName }] = wiping.machines
  const process = processOf(wiping)
  return {
    machineNo,
    machineName: isLine(wiping) ? `${machineNo}号` : machineName,
    workProcedureId: process.id,
    workProcedureName: workProcedureNameOf(process),
  }
}

function lengthOf(from: Date, to: Date) {
  const minutes = Math.floor((to.getTime() - from.getTime()) / MINUTE)
  return minutes < 60 ? `${minutes}分钟` : `${Math.floor(minutes / 60)}小时${minutes % 60}分钟`
}

export function wipingRow(world: World, wiping: Wiping, user: Person) {
  const now = world.now()
  const { id, planned, started, finish, leader, members } = wiping
  return {
    ...machineRow(wiping),
    id,
    planStartDate: planned,
    statusDesc: planned.slice(5),
    daysFromToday: Math.round((readTime(planned).getTime() - readTime(dayOfWork(world, now)).getTime()) / (24 * 60 * MINUTE)),
    status: statusOf(wiping, now),
    teamLeaderStartTime: writeTime(started),
    teamLeaderName: leader?.name,
    joinCount: members.length,
    isTeamLeader: started ? leader === user : canLead(wiping, user),
    isJoined: members.some(({ person }) => person === user),
    completeTime: writeTime(isDone(wiping, now) ? finish : undefined),
  }
}

/** The response fields for a wiping in the statistics of a day: with its start, end and duration. */
export function timedRow(world: World, wiping: Wiping, user: Person) {
  const begun = isFrame(wiping) ? stoppedAt(world, wiping) : wiping.started
  const ended = isDone(wiping, world.now()) ? wiping.finish : undefined
  return {
    ...wipingRow(world, wiping, user),
    startTime: writeTime(begun),
    endTime: writeTime(ended),
    wipeCarDurationText: ended && lengthOf(begun!, ended),
  }
}

/** The response fields for a single wiping: with the duration of each part, and the people who took part. */
export function detailRow({ world, user }: { world: World, user: Person }, wiping: Wiping) {
  const { id, leader, members } = wiping
  const { status, isTeamLeader, isJoined, completeTime } = wipingRow(world, wiping, user)
  const measures = measuresOf(world, wiping)
  const verdict = scoresOf(world, wiping, 'handover').verdict ?? scoresOf(world, wiping, 'self').verdict
  return {
    ...machineRow(wiping),
    groupMachineList: groupMachineList(wiping),
    teamLeaderName: leader?.name,
    status,
    isTeamLeader,
    isJoined,
    completeTime,
    ...timesOf(world, wiping),
    evaluationResult: verdict && (isPassed(verdict) ? '合格' : '不合格'),
    frontWipeCarTime: writeSeconds(measures?.front),
    joinTime: writeSeconds(measures?.join),
    joinOverTime: writeSeconds(measures && over(measures.join, standards.join)),
    joinTimeBreakCount: measures?.breaks,
    wipingOverTime: writeSeconds(measures && over(measures.total, standards.total)),
    joinList: members.map(({ person, at }, place) =>
      ({ id: `${id}-${place}`, jobNumber: person.workCode, userName: person.name, jobType: person.post.name, joinTime: writeTime(at) })),
  }
}

const over = (seconds: number, standard: number) => Math.max(0, seconds - standard)

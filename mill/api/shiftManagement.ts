import { addTime, readTime, writeTime } from '../clock'
import { type Job, jobBy, jobOfRole, jobs } from '../data/jobs'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { sum } from '../figures'
import { groupBy } from '../lists'
import { defineEntity, type World } from '../world'
import { type Machine, machineRow, machines, machinesIn, plateOf } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { employee, jobOf, type Person, staffOf, teamOf } from '../world/people/people'
import {
  assignShift, checkCanWork, checkOpen, dayOf, daysOfMonth, endShiftAt, giveBack, joinShift, presenceIn, removeShift, shiftOn,
  shiftRowsIn,
} from '../world/shifts/roster'
import {
  endOfWork,
  groupName,
  keyOf,
  offeredOn,
  type Shift,
  shiftAt,
  shiftByKey,
  shiftNamed,
  shiftOf,
  shiftRow,
  shiftsOn,
} from '../world/shifts/shifts'
import { changeAt, cutOffAt, duringSpans, includesTime } from '../world/shifts/timeSpans'
import { type SubTeam, teamBy } from '../world/shifts/subTeams'
import {
  bind, type Binding, bindingsAtMachine, bindingsIn, bindingsOf, changesFrom, isChangedByLeader, mainId, mergeByMachine, momentOf,
  plannedAtEnd, plannedAtMachine, plannedOf, tendedIn, tendedOrPlanned,
} from '../world/tending/bindings'
import { replacements } from '../world/tending/replacements'
import { processIn } from '../world/tending/usualMachines'

/** Finds a worker by work number. Refuses workers whom the leader may not schedule. */
function staffMember(world: World, leader: Person, workCode: unknown): Person {
  const person = employee(world, String(workCode))
  return staffOf(world, leader).includes(person) ? person : refuse(`您不能调整${person.name}的排班`)
}

const optionOf = (shift: Shift) => ({
  shiftGroupId: keyOf(shift),
  shiftGroupsName: groupName(shift),
  shiftCodeName: shift.name,
  planTime: shift.day,
  planStartTimeX: writeTime(shift.start),
  planEndTimeX: writeTime(endOfWork(shift)),
})

const jobTypeOf = (person: Person) => ({ jobTypeName: person.post.name, jobType: jobOf(person), deptCode: person.factory.parkCode })

/** A worker's shift on a day, as a row of the leader's schedule. Undefined on free days. */
function dayRow(world: World, person: Person, day: string) {
  const found = dayOf(world, person, day)
  return (
    found && {
      ...optionOf(found.shift),
      planDate: day,
      operationFlag: found.flag,
      jobNumber: person.workCode,
      username: person.name,
      ...jobTypeOf(person),
    }
  )
}

/**
 * The shifts of a day from which a leader can choose, those of the leader's own group first. Only leaders of repair
 * and wiping workers can choose shifts that nobody in their team works.
 */
function shiftsOfferedTo({ world, user, query }: SignedInCall) {
  const staff = teamOf(world, user).filter(({ post }) => jobs.includes(jobOfRole(post.roleCode)))
  const all = staff.some(({ post }) => !jobOfRole(post.roleCode).isShared)
  const kinds = new Set(staff.map(({ post }) => post.shift))
  return offeredOn(world, query.planTime).filter(({ group }) => all || kinds.has(group ? 'groups' : 'day'))
    .sort((a, b) => Number(b.group === user.group) - Number(a.group === user.group))
}

/** The process, the job and the shift for which a leader wants to allocate people, with the people who are allocated now. */
function requestedAllocation({ world, user, query }: SignedInCall) {
  const process = processes.find(({ name }) => `${name}工序` === query.workProcedures) ?? refuse('请选择工序')
  const job = jobBy(query.jobCatelog) ?? refuse('请选择工种')
  if (!staffOf(world, user).some(({ post }) => job.roles.includes(post.roleCode))) refuse('您不能调整该工种的人员')
  const shift = shiftNamed(world, query.planTime, query.shiftGroupName)
  return { process, job, shift, bindings: bindingsIn(world, user.factory, process.code, job, shift), moment: momentOf(world, shift) }
}

/** The id of a binding. It includes the start time, since a person can return to the same machine within a shift. */
const itemId = ({ machine, job, person, shift, from }: Binding) =>
  [keyOf(shift), job.codes[0], machine.machineId, person.workCode, from.getTime() / 1000].join('.')

/** Finds a binding by its id. It can also be a planned one, since a leave may have been approved after the leader read it. */
function bindingBy(world: World, id: unknown): Binding {
  const [key = '', code, machineId] = String(id).split('.')
  const [machine, job] = [machines(world).find(machine => machine.machineId === machineId), jobBy(code)]
  const shift = /^\d+d?$/.test(key) ? shiftByKey(world, key) : undefined
  const all = machine && job && shift
    ? [...bindingsAtMachine(world, machine, job, shift), ...plannedAtMachine(world, machine, job, shift)] : []
  return all.find(binding => itemId(binding) === id) ?? refuse('该绑定已不存在，请刷新后重试')
}

const shiftTimes = (shift: Shift) => ({
  shiftStartTime: writeTime(shift.start),
  shiftEndTime: writeTime(endOfWork(shift)),
  shiftCodeName: shift.name,
  shiftGroupsName: groupName(shift),
})

const bindingRow = (binding: Binding) => ({
  itemId: itemId(binding),
  mainId: mainId(binding),
  jobNumber: binding.person.workCode,
  userName: binding.person.name,
  jobTypeName: binding.person.post.name,
  machineProportion: binding.share,
  actualStartTime: writeTime(binding.from),
  actualEndTime: writeTime(binding.to < binding.shift.end ? binding.to : endOfWork(binding.shift)),
  dataType: binding.job.isShared ? 0 : 1,
})

const machineNames = (machine: Machine) =>
  ({ ...machineRow(machine), machineNo: plateOf(machine), appWorkProceduresRemark: `${machine.process.name}工序` })

/**
 * Lets a person work in a shift from `time` on. Somebody whose shift was removed while it ran returns without the former
 * machines: these keep the people whom they have now.
 */
function join(world: World, person: Person, shift: Shift, time: Date) {
  giveBack(world, person, shift)
  const isThere = presenceIn(world, person, shift).some(({ to }) => to > time)
  const job = jobOfRole(person.post.roleCode)
  const before = bindingsIn(world, person.factory, processIn(person, shift), job, shift)
  joinShift(world, person, shift, time)
  const regained = isThere ? [] : bindingsOf(world, person, shift).filter(binding => binding.job === job && includesTime(binding, time))
  for (const { machine } of regained) bind(world, machine, job, shift, before.filter(binding => binding.machine === machine))
}

function checkShares(job: Job, machine: Machine, bindings: Binding[]) {
  if (job.isShared && bindings.length && Math.round(sum(bindings, ({ share }) => share) * 100) !== 100) refuse(`${machine.machineName}的系数总和必须等于1`)
}

const latestOf = (times: readonly Date[]) => new Date(Math.max(...times.map(Number)))
const earliest = (bindings: readonly Binding[]) => new Date(Math.min(...bindings.map(({ from }) => from.getTime())))
const latest = (bindings: readonly Binding[]) => latestOf(bindings.map(({ to }) => to))

interface Row { machineId: string, jobNumber: string, machineProportion?: string | number, isAdd?: unknown, isDelete?: unknown }

/**
 * The time from which an allocation of a machine applies. In a past shift, leaders see and change the people who were
 * there at its end, so those who left before keep their hours.
 */
function allocatedFrom(world: World, machine: Machine, job: Job, shift: Shift): Date {
  if (world.now() < endOfWork(shift)) return changesFrom(world, shift)
  const all = bindingsAtMachine(world, machine, job, shift)
  const atEnd = all.filter(binding => includesTime(binding, momentOf(world, shift)))
  return latestOf([shift.start, ...atEnd.length ? atEnd.map(({ from }) => from) : all.map(({ to }) => to)])
}

/** Returns who is at a machine once the submitted rows are applied. They take effect at `from`. */
function applyRows({ world, user }: SignedInCall, machine: Machine, job: Job, shift: Shift, rows: Row[], from: Date): Binding[] {
  const removed = rows.filter(({ isDelete }) => Number(isDelete) === 1).map(({ jobNumber }) => staffMember(world, user, jobNumber))
  const added = rows.filter(({ isAdd }) => Number(isAdd) === 1).map(({ jobNumber, machineProportion }): Binding => {
    const share = job.isShared ? Number(machineProportion) : 1
    if (!(share > 0 && share <= 1)) refuse('系数必须在0-1之间')
    return { machine, job, shift, person: staffMember(world, user, jobNumber), share, from, to: shift.end }
  })
  if (new Set(added.map(({ person }) => person)).size < added.length) refuse('同一人员不能重复分配')
  const stay = bindingsAtMachine(world, machine, job, shift)
    .filter(binding => includesTime(binding, from) && ![...removed, ...added.map(({ person }) => person)].includes(binding.person))
    .map(binding => ({ ...binding, from, to: shift.end }))
  const next = [...stay, ...added]
  checkShares(job, machine, next)
  return next
}

const replacementsOf = (world: World, person: Person, day: string, group: unknown) =>
  replacements(world).filter(
    ({ leaver, successor, shift }) => [leaver, successor].includes(person) && shift.day === day && groupName(shift) === group,
  )

const listOf = (bindings: Binding[], field: 'machineNo' | 'machineCode' | 'machineName') =>
  [...new Set(bindings.map(({ machine }) => machineNames(machine)[field]))].join(',')

/**
 * The shift of a sub-team on a day. It is taken from a member who works. If only some members work, the name of the
 * shift includes their number.
 */
function dayOfTeam(world: World, { members }: SubTeam, day: string) {
  const days = members.map(person => ({ person, flag: dayOf(world, person, day)?.flag }))
  const [first] = days.filter(({ flag }) => flag !== undefined).sort((a, b) => flagOrder.indexOf(a.flag!) - flagOrder.indexOf(b.flag!))
  const row = first && dayRow(world, first.person, day)
  const working = days.filter(({ flag }) => flag === 0 || flag === 1).length
  return row && working && working < members.length
    ? { ...row, shiftCodeName: `${row.shiftCodeName}（${working}/${members.length}人）` } : row
}

/**
 * The members of a sub-team whose shift was removed together, keyed by sub-team and day. If the leader restores the
 * shift, the same people get it back.
 */
const removedTogether = defineEntity(() => new Map<string, Person[]>())

const flagOrder = [0, 1, 3, 2]

export default endpoints({
  'GET mesmultidata/ZelShiftSchedule/shiftNow': ({ world }) => shiftRow(shiftAt(world)),

  // The user's own shifts in a month, or the shifts of a shift group if the request names one.
  'GET mesmultidata/ZelShiftSchedule/month/list': ({ world, user, query: { yearMonth, shiftGroupName } }) => {
    if (shiftGroupName) {
      const chosenGroup = chosen(shiftGroupName, '甲', '乙', '丙')
      return daysOfMonth(yearMonth).flatMap(day => shiftsOn(world, day)).filter(({ group }) => group === chosenGroup).map(shiftRow)
    }
    return shiftRowsIn(world, user, yearMonth)
  },

  // The people whom a leader can allocate to machines: the leader's team first, then people with the same posts in
  // other shift groups, who can stand in.
  'GET mesmultidata/shiftManagement/queryAllocationPerson': ({ world, user }) => {
    const team = new Set(teamOf(world, user))
    return staffOf(world, user).sort((a, b) => Number(team.has(b)) - Number(team.has(a))).map(person => ({
      workCode: person.workCode,
      employeeId: person.userId,
      name: person.name,
      roleCnName: person.post.name,
      roleEnName: jobOfRole(person.post.roleCode).codes[0],
      shiftGroupsName: person.group,
      deptName: person.post.department,
      processName: processes.find(({ code }) => code === person.post.process)?.name ?? '',
      ...jobTypeOf(person),
    }))
  },

  'GET mesmultidata/shiftManagement/getCurrentShiftDate': ({ world }) => shiftAt(world).day,

  'GET mesmultidata/shiftManagement/getEmployeeShiftSchedulingData': ({ world, user, query }) => {
    const person = query.jobNumber === user.workCode ? user : staffMember(world, user, query.jobNumber)
    return daysOfMonth(query.planDateByMonth).flatMap(day => dayRow(world, person, day) ?? [])
  },

  'GET mesmultidata/shiftManagement/queryShiftGroupsByPlanTime': call => {
    const { world, user, query } = call
    if (!query.jobNumber || query.jobNumber === user.workCode) return shiftsOfferedTo(call).map(optionOf)
    const person = staffMember(world, user, query.jobNumber)
    return offeredOn(world, query.planTime).filter(({ group }) => Boolean(group) === Boolean(person.group)).map(optionOf)
  },

  'POST mesmultidata/shiftManagement/addEmployeeShiftSchedulingData': ({ world, user, body }) => {
    const [option] = [body].flat()
    assignShift(world, staffMember(world, user, option?.jobNumber), shiftNamed(world, option?.planStartTimeX, option?.shiftCodeName))
  },

  'PUT mesmultidata/shiftManagement/deleteEmployeeShiftSchedulingData': ({ world, user, body }) => {
    const [record] = [body].flat()
    const person = staffMember(world, user, record?.jobNumber)
    const day = String(record?.planStartTimeX).slice(0, 10)
    const own = shiftOn(world, person, day)
    if (own && writeTime(own.start) !== record.planStartTimeX) refuse(`${person.name}当天的班次已变更为${own.name}，请刷新后重试`)
    removeShift(world, person, day)
  },

  'GET mesmultidata/shiftManagement/queryMachineAllocation': call => {
    const { process, shift, bindings, moment } = requestedAllocation(call)
    return machinesIn(call.world, call.user.factory, process.code).flatMap(machine => {
      const names = { ...machineNames(machine), ...shiftTimes(shift) }
      const there = bindings.filter(binding => binding.machine === machine && includesTime(binding, moment))
      return there.length ? there.map(binding => ({ ...names, ...bindingRow(binding) })) : [names]
    })
  },

  'GET mesmultidata/shiftManagement/queryMyBoundMachine': ({ world, user, query: { planTime = '', jobNumber } }) => {
    const person = jobNumber === user.workCode ? user : staffMember(world, user, jobNumber)
    return tendedIn(world, person, shiftOn(world, person, planTime.slice(0, 10)))
      .map(binding => ({ ...machineNames(binding.machine), ...bindingRow(binding) }))
  },

  'POST mesmultidata/shiftManagement/addMachineAllocation': call => {
    const { world, user, query, body } = call
    const job = jobBy(query.jobCatelog) ?? refuse('请选择工种')
    const shift = shiftNamed(world, query.planTime, query.shiftCodeName)
    checkOpen(world, shift)
    const rows: Row[] = [body].flat().filter(row => row?.machineId)
    const plan = [...new Set(rows.map(({ machineId }) => machineId))].map(machineId => {
      const machine =
        machines(world).find(machine => machine.machineId === machineId && machine.factory === user.factory) ?? refuse('没有该机台')
      const from = allocatedFrom(world, machine, job, shift)
      const next = applyRows(call, machine, job, shift, rows.filter(row => row.machineId === machineId), from)
      return { machine, next, before: cutOffAt(tendedOrPlanned(world, machine, job, shift), from) }
    })
    const staff = groupBy(plan.flatMap(({ next }) => next), ({ person }) => person)
    for (const [person, next] of staff) checkCanWork(world, person, shift, { from: earliest(next), to: addTime(earliest(next), 1) })
    for (const [person, next] of staff) join(world, person, shift, earliest(next))
    for (const { machine, next, before } of plan) bind(world, machine, job, shift, [...before, ...next])
  },

  'POST mesmultidata/shiftManagement/deleteMachineAllocationPerson': ({ world, user, body }) => {
    const gone = [body].flat().map(id => bindingBy(world, id))
    for (const { person, shift, to } of gone) {
      staffMember(world, user, person.workCode)
      checkOpen(world, shift)
      if (to <= changesFrom(world, shift)) refuse(`${person.name}已离岗`)
    }
    for (const [, all] of groupBy(gone, ({ machine, job }) => `${machine.machineId} ${job.codes[0]}`)) {
      const { machine, job, shift } = all[0]
      const time = changesFrom(world, shift)
      const isGone = (binding: Binding) => all.some(old => old.person === binding.person && duringSpans([old], [binding]).length > 0)
      // Whoever removes all people from a machine also removes those who are on leave at that time.
      const isEmptied = bindingsAtMachine(world, machine, job, shift).filter(binding => includesTime(binding, time)).every(isGone)
      bind(world, machine, job, shift, tendedOrPlanned(world, machine, job, shift).flatMap(binding =>
        isGone(binding) || (isEmptied && includesTime(binding, time)) ? cutOffAt([binding], time) : [binding]))
    }
  },

  // Copies the allocation of the group's previous shift. A machine gets the same people again if all of them are
  // present. Machines to which a leader has already allocated people in this shift stay as they are.
  'GET mesmultidata/shiftManagement/queryCopyLastShiftMachineAllocation': call => {
    const { world, user } = call
    const { process, job, shift, bindings } = requestedAllocation(call)
    checkOpen(world, shift)
    const time = changesFrom(world, shift)
    const last = shift.group ? shiftOf(world, shift.number - 3) : shiftOf(world, shift.number - 2, 'day')
    const before = plannedAtEnd(world, user.factory, process.code, job, last)
    for (const machine of machinesIn(world, user.factory, process.code)) {
      const now = bindings.filter(binding => binding.machine === machine)
      if (isChangedByLeader(world, machine, job, shift) && now.some(binding => includesTime(binding, time))) continue
      const there = before.filter(binding => binding.machine === machine)
      if (there.length && there.every(({ person }) => presenceIn(world, person, shift).some(span => includesTime(span, time))))
        bind(world, machine, job, shift, [
          ...cutOffAt(now, time),
          ...there.map(binding => ({ ...binding, shift, from: time, to: shift.end })),
        ])
    }
  },

  'GET mesmultidata/shiftManagement/queryMachineAllocationSwapResult': call => {
    const { world } = call
    const { shift, bindings, moment } = requestedAllocation(call)
    return [...new Set(bindings.map(({ person }) => person))].map(person => {
      const all = bindings.filter(binding => binding.person === person)
      const present = all.filter(binding => includesTime(binding, moment))
      const own = present.length ? present : mergeByMachine(world, all)
      const planned = plannedOf(world, person, shift).filter(({ machine }) => own.some(binding => binding.machine === machine))
      return {
        ...shiftTimes(shift),
        ...bindingRow({ ...own[0]!, from: earliest(present.length ? present : all), to: latest([...own, ...planned]) }),
        appWorkProceduresRemark: call.query.workProcedures,
        jobCatelog: call.query.jobCatelog,
        machineNoList: listOf(own, 'machineNo'),
        machineCodeList: listOf(own, 'machineCode'),
        machineNameList: listOf(own, 'machineName'),
        itemIds: own.map(itemId).join(','),
        hasSwap: replacementsOf(world, person, shift.day, groupName(shift)).length > 0,
      }
    })
  },

  'POST mesmultidata/shiftManagement/addMachineAllocationSwap': ({ world, user, body }) => {
    const bindings = String(body.itemIds ?? '').split(',').map(id => bindingBy(world, id))
    const { person: leaver, shift } = bindings[0]!
    const successor = staffMember(world, user, body.swapJobNumber)
    const moment = readTime(String(body.actualStartTime).slice(0, 19))
    staffMember(world, user, leaver.workCode)
    checkOpen(world, shift)
    if (bindings.some(binding => binding.person !== leaver || binding.shift.number !== shift.number)) refuse('请求参数无效')
    if (successor === leaver) refuse('替岗人员不能是本人')
    const handedOver = bindings.flatMap(binding => {
      const planned = tendedOrPlanned(world, binding.machine, binding.job, shift).filter(({ person }) => person === leaver)
      // Nothing is planned for the leaver at a machine where the leaver stands in for somebody on leave.
      return planned.some(({ to }) => to > moment) ? planned : [binding]
    })
    const [from, until] = [earliest(handedOver), latest(handedOver)]
    if (until <= moment && until < shift.end) refuse(`${leaver.name}已离岗`)
    if (moment < from || moment > endOfWork(shift)) refuse('离岗时间不在班次内')
    checkCanWork(world, successor, shift, { from: moment, to: until })

    const machinesLeft = groupBy(handedOver, ({ machine }) => machine)
    const keepsMachine = plannedOf(world, leaver, shift)
      .some(({ machine, to }) => to > moment && !machinesLeft.some(([left]) => left === machine))
    join(world, successor, shift, moment)
    const changes = machinesLeft.map(([machine, all]) => ({ machine, all, before: tendedOrPlanned(world, machine, all[0].job, shift) }))
    if (!keepsMachine) endShiftAt(world, leaver, shift, moment)
    for (const { machine, all, before } of changes)
      bind(world, machine, all[0].job, shift, [
        ...before.flatMap(binding => binding.person === leaver ? cutOffAt([binding], moment) : [binding]),
        ...changeAt(moment, [], all).map(binding => ({ ...binding, person: successor })),
      ])
    const all = replacements(world)
    const isLater = (planned: typeof all[number]) =>
      planned.leaver === leaver && planned.shift.number === shift.number && planned.moment > moment
    let end = until
    for (const later of all.filter(isLater))
      if (later.successor === successor) {
        // The successor comes earlier than planned.
        end = later.until
        all.splice(all.indexOf(later), 1)
      } else Object.assign(later, { leaver: successor, from: moment })
    const coefficient = Number(body.machineProportion) || 1
    all.push({
      id: String(Number(all.at(-1)?.id ?? 0) + 1),
      recorded: world.now(),
      leaver,
      successor,
      shift,
      from,
      moment,
      until: end < shift.end ? end : endOfWork(shift),
      coefficient,
      machines: bindings.map(({ machine }) => machine),
    })
  },

  'GET mesmultidata/shiftManagement/queryTemporaryReplacementRecord': ({ world, user, query }) =>
    replacementsOf(world, staffMember(world, user, query.employeeNum), query.planTime ?? '', query.shiftGroup)
      .map(({ id, recorded, leaver, successor, shift, from, moment, until, coefficient, machines }) => ({
        id,
        createTime: writeTime(recorded),
        recordDate: shift.day,
        process: `${machines[0]!.process.name}工序`,
        shift: shift.name,
        employeeName: leaver.name,
        onDutyStartTime: writeTime(from),
        onDutyEndTime: writeTime(moment),
        onPostCoefficient: coefficient,
        replacementEmployeeName: successor.name,
        replacementStartTime: writeTime(moment),
        replacementEndTime: writeTime(until),
        machineCount: machines.length,
        machineNumberList: machines.map(machine => machineNames(machine).machineNo).join(','),
      })),

  'GET mesmultidata/shiftManagement/getShiftTeamSchedulingData': ({ world, user, query }) => {
    const team = teamBy(world, user, query.shiftTeamId)
    return daysOfMonth(query.planDateByMonth).flatMap(day => dayOfTeam(world, team, day) ?? [])
  },

  'POST mesmultidata/shiftManagement/addShiftSchedulingData': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    const shift = shiftNamed(world, body.planTime, body.shiftCodeName)
    const { day } = shift
    const free = team.members.filter(person => (dayOf(world, person, day)?.flag ?? 2) === 2)
    if (!free.length) refuse('小组当天已有排班')
    const taken = removedTogether(world).get(`${team.id} ${day}`)?.filter(person => free.includes(person)) ?? []
    for (const person of taken.length ? taken : free) assignShift(world, person, shift)
    removedTogether(world).delete(`${team.id} ${day}`)
  },

  'PUT mesmultidata/shiftManagement/deleteShiftSchedulingData': ({ world, user, query, body }) => {
    const { planTime, shiftTeamId }: Record<string, unknown> = { ...body, ...query }
    const day = String(planTime).slice(0, 10)
    const team = teamBy(world, user, shiftTeamId)
    const working = team.members.filter(person => (dayOf(world, person, day)?.flag ?? 2) < 2)
    if (!working.length) refuse('小组当天没有排班')
    for (const person of working) removeShift(world, person, day)
    removedTogether(world).set(`${team.id} ${day}`, working)
  },
})

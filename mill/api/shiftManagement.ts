import { readTime, writeTime } from '../clock'
import { type Job, jobBy, jobOfRole, jobs } from '../data/jobs'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { sum } from '../figures'
import { defineEntity, type World } from '../world'
import { type Machine, machineRow, machines, machinesIn, plateOf } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { employee, jobOf, type Person, staffOf, teamOf } from '../world/people/people'
import {
  assignShift, checkFree, checkOpen, dayOf, daysOfMonth, endShiftAt, leaveIn, presenceIn, removeShift, shiftOn, shiftRowsIn,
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
import { includesTime, cutOffAt } from '../world/shifts/timeSpans'
import { type SubTeam, teamBy } from '../world/shifts/subTeams'
import {
  bind, type Binding, bindingsAtMachine, bindingsIn, bindingsOf, changesFrom, isChangedByLeader, mainId, mergeByMachine, momentOf,
  plannedAtEnd, tendedIn,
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

function bindingBy(world: World, id: unknown): Binding {
  const [key = '', code, machineId] = String(id).split('.')
  const [machine, job] = [machines(world).find(machine => machine.machineId === machineId), jobBy(code)]
  const all = machine && job && /^\d+d?$/.test(key) ? bindingsAtMachine(world, machine, job, shiftByKey(world, key)) : []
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

/** Refuses a person who can't work in a shift from `time` on, because of a leave or of another shift on that day. */
function checkJoins(world: World, person: Person, shift: Shift, time: Date) {
  const presence = presenceIn(world, person, shift)
  if (presence.some(span => includesTime(span, time))) return
  if (leaveIn(world, person, shift).length) refuse(`${person.name}当天请假`)
  if (!presence.some(({ from }) => from > time)) checkFree(world, person, shift)
}

/**
 * Assigns a shift to a person, unless the person already works in it. Somebody whose shift was removed returns without
 * the former machines: these keep the people whom they have now.
 */
function join(world: World, person: Person, shift: Shift, time: Date) {
  if (presenceIn(world, person, shift).some(({ to }) => to > time)) return
  const job = jobOfRole(person.post.roleCode)
  const before = bindingsIn(world, person.factory, processIn(person, shift), job, shift)
  assignShift(world, person, shift, time)
  for (const { machine } of bindingsOf(world, person, shift).filter(binding => binding.job === job && includesTime(binding, time)))
    bind(world, machine, job, shift, before.filter(binding => binding.machine === machine))
}

function checkShares(job: Job, machine: Machine, bindings: Binding[]) {
  if (job.isShared && bindings.length && Math.round(sum(bindings, ({ share }) => share) * 100) !== 100) refuse(`${machine.machineName}的系数总和必须等于1`)
}

const earliest = (bindings: readonly Binding[]) => new Date(Math.min(...bindings.map(({ from }) => from.getTime())))
const latest = (bindings: readonly Binding[]) => new Date(Math.max(...bindings.map(({ to }) => to.getTime())))

interface Row { machineId: string, jobNumber: string, machineProportion?: string | number, isAdd?: unknown, isDelete?: unknown }

/** Returns who is at a machine once the submitted rows are applied. The removals and additions take effect at `time`. */
function applyAllocation({ world, user }: SignedInCall, machine: Machine, job: Job, shift: Shift, rows: Row[], time: Date): Binding[] {
  const removed = rows.filter(({ isDelete }) => Number(isDelete) === 1).map(({ jobNumber }) => staffMember(world, user, jobNumber))
  const added = rows.filter(({ isAdd }) => Number(isAdd) === 1).map(({ jobNumber, machineProportion }): Binding => {
    const share = job.isShared ? Number(machineProportion) : 1
    if (!(share > 0 && share <= 1)) refuse('系数必须在0-1之间')
    return { machine, job, shift, person: staffMember(world, user, jobNumber), share, from: time, to: shift.end }
  })
  if (new Set(added.map(({ person }) => person)).size < added.length) refuse('同一人员不能重复分配')
  const before = bindingsAtMachine(world, machine, job, shift)
  const stay = before
    .filter(binding => includesTime(binding, time) && ![...removed, ...added.map(({ person }) => person)].includes(binding.person))
    .map(binding => ({ ...binding, from: time, to: shift.end }))
  const next = [...stay, ...added]
  checkShares(job, machine, next)
  return [...cutOffAt(before, time), ...next]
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
    const time = changesFrom(world, shift)
    const plan = [...new Set(rows.map(({ machineId }) => machineId))].map(machineId => {
      const machine =
        machines(world).find(machine => machine.machineId === machineId && machine.factory === user.factory) ?? refuse('没有该机台')
      return { machine, bindings: applyAllocation(call, machine, job, shift, rows.filter(row => row.machineId === machineId), time) }
    })
    const staff = new Set(plan.flatMap(({ bindings }) => bindings.filter(({ to }) => to > time).map(({ person }) => person)))
    for (const person of staff) checkJoins(world, person, shift, time)
    for (const person of staff) join(world, person, shift, time)
    for (const { machine, bindings } of plan) bind(world, machine, job, shift, bindings)
  },

  'POST mesmultidata/shiftManagement/deleteMachineAllocationPerson': ({ world, user, body }) => {
    const gone = [body].flat().map(id => bindingBy(world, id))
    for (const { person, shift, to } of gone) {
      staffMember(world, user, person.workCode)
      checkOpen(world, shift)
      if (to <= changesFrom(world, shift)) refuse(`${person.name}已离岗`)
    }
    for (const { machine, job, shift, person, from } of gone) {
      const isGone = (binding: Binding) => binding.person === person && binding.from.getTime() === from.getTime()
      bind(world, machine, job, shift, bindingsAtMachine(world, machine, job, shift)
        .flatMap(binding => isGone(binding) ? cutOffAt([binding], changesFrom(world, shift)) : [binding]))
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
      return {
        ...shiftTimes(shift),
        ...bindingRow({ ...own[0]!, from: earliest(own), to: latest(own) }),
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
    const from = earliest(bindings)
    const successor = staffMember(world, user, body.swapJobNumber)
    const moment = readTime(String(body.actualStartTime).slice(0, 19))
    staffMember(world, user, leaver.workCode)
    checkOpen(world, shift)
    if (bindings.some(binding => binding.person !== leaver || binding.shift.number !== shift.number)) refuse('请求参数无效')
    if (bindings.some(({ to }) => to <= moment && to < shift.end)) refuse(`${leaver.name}已离岗`)
    if (successor === leaver) refuse('替岗人员不能是本人')
    if (moment < from || moment > endOfWork(shift)) refuse('离岗时间不在班次内')
    checkJoins(world, successor, shift, moment)

    join(world, successor, shift, moment)
    for (const old of bindings) {
      const next = { ...old, person: successor, from: old.from > moment ? old.from : moment }
      bind(world, old.machine, old.job, shift, bindingsAtMachine(world, old.machine, old.job, shift)
        .flatMap(binding => itemId(binding) === itemId(old) ? [...cutOffAt([old], moment), next] : [binding]))
    }
    if (bindingsOf(world, leaver, shift).every(({ to }) => to <= moment)) endShiftAt(world, leaver, shift, moment)
    const all = replacements(world)
    // The successor is the one who leaves at a replacement that was planned for later.
    for (const planned of all)
      if (planned.leaver === leaver && planned.shift.number === shift.number && planned.moment > moment)
        Object.assign(planned, { leaver: successor, from: moment })
    const coefficient = Number(body.machineProportion) || 1
    all.push({
      id: String(all.length + 1),
      recorded: world.now(),
      leaver,
      successor,
      shift,
      from,
      moment,
      until: latest(bindings) < shift.end ? latest(bindings) : endOfWork(shift),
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

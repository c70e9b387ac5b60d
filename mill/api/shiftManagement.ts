/*
 * Serves the schedule of a leader's workers and the allocation of people to machines, and lets
 * users read their own shifts and machines. Handlers first turn request text into people, shifts,
 * jobs and bindings with helpers that refuse what the user may not touch, then hand these to the
 * roster and tending modules, which make the change. Row builders turn the results into responses.
 * Some of the ids and times they write come back in later requests and are compared as text, so
 * writing and reading must stay in step. The one piece of state defined here, `removedTogether`,
 * links the removal of a sub-team's shift to its restoration.
 */
import { readTime, writeDay, writeTime } from '../clock'
import { jobBy, jobOfRole, jobs } from '../data/jobs'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { groupBy } from '../lists'
import { defineEntity, type World } from '../world'
import { type Machine, machineRow, machines, machinesIn, plateOf } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { employee, jobOf, type Person, staffOf, teamOf } from '../world/people/people'
import { assignShift, dayOf, daysOfMonth, endOfStay, removeShift, shiftOn, shiftRowsIn } from '../world/shifts/roster'
import {
  endOfWork, groupName, keyOf, offeredOn, type Shift, shiftAt, shiftByKey, shiftNamed, shiftRow, shiftsOn,
} from '../world/shifts/shifts'
import { firstStart, includesTime, lastEnd } from '../world/shifts/timeSpans'
import { type SubTeam, teamBy } from '../world/shifts/subTeams'
import { allocate, copyLastAllocation, release } from '../world/tending/allocation'
import {
  type Binding, bindingsAtMachine, bindingsIn, mainId, mergeByMachine, momentOf, plannedAtMachine, plannedOf, tendedIn,
} from '../world/tending/bindings'
import { replace, replacements } from '../world/tending/replacements'

/** Finds a worker by work number. Refuses workers whom the leader may not schedule. */
function staffMember(world: World, leader: Person, workCode: unknown): Person {
  const person = employee(world, String(workCode))
  // Returns the person, so that callers look up and check in one step. Loops that already hold the
  // person call it just for the refusal.
  return staffOf(world, leader).includes(person) ? person : refuse(`您不能调整${person.name}的排班`)
}

/**
 * `planStartTimeX` comes back when a shift is deleted and is compared there as text with
 * `writeTime(own.start)`, so both places need the same format.
 */
const optionOf = (shift: Shift) => ({
  shiftGroupId: keyOf(shift),
  shiftGroupsName: groupName(shift),
  shiftCodeName: shift.name,
  planTime: shift.day,
  planStartTimeX: writeTime(shift.start),
  planEndTimeX: writeTime(endOfWork(shift)),
})

/**
 * `deptCode` carries the park code of the person's factory; the department's name goes out
 * separately as `deptName`.
 */
const jobTypeOf = (person: Person) => ({ jobTypeName: person.post.name, jobType: jobOf(person), deptCode: person.factory.parkCode })

/** Reads the day of a record that was sent back. It can have a time, or lack zeros, as some back ends write it. */
const dayIn = (planTime: unknown) => writeDay(readTime(String(planTime)))

/** A worker's shift on a day, as a row of the leader's schedule. Undefined on free days. */
function dayRow(world: World, person: Person, day: string) {
  // On a free day the undefined value passes through, and callers drop the day with `?? []` inside
  // `flatMap`.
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
  // A single team member whose job isn't shared is enough to open up all shifts. Otherwise a shift
  // needs somebody in the team whose post works that kind.
  const all = staff.some(({ post }) => !jobOfRole(post.roleCode).isShared)
  const kinds = new Set(staff.map(({ post }) => post.shift))
  // `filter` creates a new array, so sorting leaves the list from `offeredOn` alone. The sort is
  // stable: within the own group and within the rest, the order of `offeredOn` remains.
  return offeredOn(world, query.planTime).filter(({ group }) => all || kinds.has(group ? 'groups' : 'day'))
    .sort((a, b) => Number(b.group === user.group) - Number(a.group === user.group))
}

/** The process, the job and the shift for which a leader wants to allocate people, with the people who are allocated now. */
function requestedAllocation({ world, user, query }: SignedInCall) {
  // The request names the process with the suffix 工序, the same form that `machineNames` writes to
  // `appWorkProceduresRemark`. Change both together.
  const process = processes.find(({ name }) => `${name}工序` === query.workProcedures) ?? refuse('请选择工序')
  const job = jobBy(query.jobCatelog) ?? refuse('请选择工种')
  if (!staffOf(world, user).some(({ post }) => job.roles.includes(post.roleCode))) refuse('您不能调整该工种的人员')
  const shift = shiftNamed(world, query.planTime, query.shiftGroupName)
  // `bindings` covers the whole shift, including people who have left or come later. Callers
  // narrow it to `moment` with `includesTime`.
  return { process, job, shift, bindings: bindingsIn(world, user.factory, process.code, job, shift), moment: momentOf(world, shift) }
}

/** The id of a binding. It includes the start time, since a person can return to the same machine within a shift. */
const itemId = ({ machine, job, person, shift, from }: Binding) =>
  [keyOf(shift), job.codes[0], machine.machineId, person.workCode, from.getTime() / 1000].join('.')

/** Finds a binding by its id. It can also be a planned one, since a leave may have been approved after the leader read it. */
function bindingBy(world: World, id: unknown): Binding {
  // Only the first three parts of the id are needed to find candidates. The work number and the
  // start time are checked below, when the whole id is compared.
  const [key = '', code, machineId] = String(id).split('.')
  const [machine, job] = [machines(world).find(machine => machine.machineId === machineId), jobBy(code)]
  // Looks up only keys made of digits with an optional final d: 12 and 12d pass, 12x doesn't. A
  // malformed id thus ends in the refusal below.
  const shift = /^\d+d?$/.test(key) ? shiftByKey(world, key) : undefined
  const all = machine && job && shift
    ? [...bindingsAtMachine(world, machine, job, shift), ...plannedAtMachine(world, machine, job, shift)] : []
  // Builds the id of each candidate again and compares it whole. If the start of a binding has
  // moved since the leader read it, the old id no longer fits and the leader has to reload.
  return all.find(binding => itemId(binding) === id) ?? refuse('该绑定已不存在，请刷新后重试')
}

/**
 * Holds much the same values as `optionOf`, but under the field names that the allocation
 * responses use.
 */
const shiftTimes = (shift: Shift) => ({
  shiftStartTime: writeTime(shift.start),
  shiftEndTime: writeTime(endOfWork(shift)),
  shiftCodeName: shift.name,
  shiftGroupsName: groupName(shift),
})

/**
 * A binding that ends before its shift shows its own end. One that lasts until `shift.end` or
 * longer shows `endOfWork` instead, as the shift itself does.
 */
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

/**
 * `machineNo` has to follow the spread, because the plate replaces the number that `machineRow`
 * may supply.
 */
const machineNames = (machine: Machine) =>
  ({ ...machineRow(machine), machineNo: plateOf(machine), appWorkProceduresRemark: `${machine.process.name}工序` })

/**
 * One change from the allocation form. The flags count as set if `Number` turns them into 1, so 1,
 * '1' and true all work. The share can arrive as text.
 */
interface Row { machineId: string, jobNumber: string, machineProportion?: string | number, isAdd?: unknown, isDelete?: unknown }

/**
 * Finds replacements in which the person was on either side. `day` and `group` are compared as
 * text, so they must look like `shift.day` and the result of `groupName`.
 */
const replacementsOf = (world: World, person: Person, day: string, group: unknown) =>
  replacements(world).filter(
    ({ leaver, successor, shift }) => [leaver, successor].includes(person) && shift.day === day && groupName(shift) === group,
  )

/**
 * Names a machine once, even if the person has several bindings to it in the shift.
 */
const listOf = (bindings: Binding[], field: 'machineNo' | 'machineCode' | 'machineName') =>
  [...new Set(bindings.map(({ machine }) => machineNames(machine)[field]))].join(',')

/**
 * The shift of a sub-team on a day. It is taken from a member who works. If only some members work, the name of the
 * shift includes their number.
 */
function dayOfTeam(world: World, { members }: SubTeam, day: string) {
  const days = members.map(person => ({ person, flag: dayOf(world, person, day)?.flag }))
  // Picks the member whose flag comes first in `flagOrder` to stand for the team, so somebody who
  // works is preferred over somebody who doesn't.
  const [first] = days.filter(({ flag }) => flag !== undefined).sort((a, b) => flagOrder.indexOf(a.flag!) - flagOrder.indexOf(b.flag!))
  const row = first && dayRow(world, first.person, day)
  // Flags 0 and 1 count as working. With the flags 0, 1, 2 and none in a team of four, two work
  // and the name ends in （2/4人）. If all or none work, the name stays as it is.
  const working = days.filter(({ flag }) => flag === 0 || flag === 1).length
  return row && working && working < members.length
    ? { ...row, shiftCodeName: `${row.shiftCodeName}（${working}/${members.length}人）` } : row
}

/**
 * The members of a sub-team whose shift was removed together, keyed by sub-team and day. If the leader restores the
 * shift, the same people get it back.
 */
const removedTogether = defineEntity(() => new Map<string, Person[]>())

/**
 * Preference among day flags, best first; 3 deliberately precedes 2. A flag missing here would get
 * index -1 and sort before all others, so any new flag must be added.
 */
const flagOrder = [0, 1, 3, 2]

export default endpoints({
  'GET mesmultidata/ZelShiftSchedule/shiftNow': ({ world }) => shiftRow(shiftAt(world)),

  // The user's own shifts in a month, or the shifts of a shift group if the request names one.
  'GET mesmultidata/ZelShiftSchedule/month/list': ({ world, user, query: { yearMonth, shiftGroupName } }) => {
    if (shiftGroupName) {
      // Only shifts of the named group remain. Day shifts have no group and drop out.
      const chosenGroup = chosen(shiftGroupName, '甲', '乙', '丙')
      return daysOfMonth(yearMonth).flatMap(day => shiftsOn(world, day)).filter(({ group }) => group === chosenGroup).map(shiftRow)
    }
    return shiftRowsIn(world, user, yearMonth)
  },

  // The people whom a leader can allocate to machines: the leader's team first, then people with the same posts in
  // other shift groups, who can stand in.
  'GET mesmultidata/shiftManagement/queryAllocationPerson': ({ world, user }) => {
    const team = new Set(teamOf(world, user))
    // Both halves keep the order of `staffOf`, since the sort is stable and compares nothing but
    // team membership.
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
    // Users can read their own schedule without passing the check for leaders.
    const person = query.jobNumber === user.workCode ? user : staffMember(world, user, query.jobNumber)
    return daysOfMonth(query.planDateByMonth).flatMap(day => dayRow(world, person, day) ?? [])
  },

  'GET mesmultidata/shiftManagement/queryShiftGroupsByPlanTime': call => {
    const { world, user, query } = call
    // Without a worker, or with the leader's own number, the choice depends on the whole team.
    if (!query.jobNumber || query.jobNumber === user.workCode) return shiftsOfferedTo(call).map(optionOf)
    const person = staffMember(world, user, query.jobNumber)
    // For a single worker, only the kind of shift has to fit: people in a shift group get the
    // shifts of all groups, others get day shifts.
    return offeredOn(world, query.planTime).filter(({ group }) => Boolean(group) === Boolean(person.group)).map(optionOf)
  },

  'POST mesmultidata/shiftManagement/addEmployeeShiftSchedulingData': ({ world, user, body }) => {
    // The body can be one record or an array; only the first record is used.
    const [option] = [body].flat()
    // The arguments are evaluated first, so a worker whom the leader may not schedule is refused
    // before `assignShift` runs.
    assignShift(world, staffMember(world, user, option?.jobNumber), shiftNamed(world, option?.planStartTimeX, option?.shiftCodeName))
  },

  'PUT mesmultidata/shiftManagement/deleteEmployeeShiftSchedulingData': ({ world, user, body }) => {
    const [record] = [body].flat()
    const person = staffMember(world, user, record?.jobNumber)
    const day = String(record?.planStartTimeX).slice(0, 10)
    const own = shiftOn(world, person, day)
    // Protects a shift that was changed after the leader loaded the page: the start time sent back
    // must still be that of the worker's current shift. Without a current shift, there is nothing
    // to compare.
    if (own && writeTime(own.start) !== record.planStartTimeX) refuse(`${person.name}当天的班次已变更为${own.name}，请刷新后重试`)
    removeShift(world, person, day)
  },

  'GET mesmultidata/shiftManagement/queryMachineAllocation': call => {
    const { process, shift, bindings, moment } = requestedAllocation(call)
    return machinesIn(call.world, call.user.factory, process.code).flatMap(machine => {
      const names = { ...machineNames(machine), ...shiftTimes(shift) }
      // Keeps only people at the machine at `moment`. A machine without any still yields one row
      // without a person, so that the leader can fill it: machines with two, no and one person
      // give four rows.
      const there = bindings.filter(binding => binding.machine === machine && includesTime(binding, moment))
      return there.length ? there.map(binding => ({ ...names, ...bindingRow(binding) })) : [names]
    })
  },

  'GET mesmultidata/shiftManagement/queryMyBoundMachine': ({ world, user, query: { planTime, jobNumber } }) => {
    const person = jobNumber === user.workCode ? user : staffMember(world, user, jobNumber)
    // `dayIn` brings the day into the usual form first, since it is taken from a record that the
    // client sends back.
    return tendedIn(world, person, shiftOn(world, person, dayIn(planTime)))
      .map(binding => ({ ...machineNames(binding.machine), ...bindingRow(binding) }))
  },

  'POST mesmultidata/shiftManagement/addMachineAllocation': call => {
    const { world, user, query, body } = call
    const job = jobBy(query.jobCatelog) ?? refuse('请选择工种')
    const shift = shiftNamed(world, query.planTime, query.shiftCodeName)
    // Drops rows that name no machine, and empty entries.
    const rows: Row[] = [body].flat().filter(row => row?.machineId)
    // Gives `allocate` one entry for each machine, with its removals and additions together. The
    // entries are complete before `allocate` starts, so one refused worker or machine stops the
    // whole request. Rows with neither flag change nothing. The share counts only for shared jobs;
    // for others it is 1.
    allocate(world, job, shift, groupBy(rows, ({ machineId }) => machineId).map(([machineId, rows]) => ({
      machine: machines(world).find(machine => machine.machineId === machineId && machine.factory === user.factory) ?? refuse('没有该机台'),
      removed: rows.filter(({ isDelete }) => Number(isDelete) === 1).map(({ jobNumber }) => staffMember(world, user, jobNumber)),
      added: rows.filter(({ isAdd }) => Number(isAdd) === 1).map(({ jobNumber, machineProportion }) =>
        ({ person: staffMember(world, user, jobNumber), share: job.isShared ? Number(machineProportion) : 1 })),
    })))
  },

  'POST mesmultidata/shiftManagement/deleteMachineAllocationPerson': ({ world, user, body }) => {
    // Resolves all ids, and then checks all people, before anything is released. One outdated id
    // therefore leaves every binding in place.
    const gone = [body].flat().map(id => bindingBy(world, id))
    for (const { person } of gone) staffMember(world, user, person.workCode)
    release(world, gone)
  },

  'GET mesmultidata/shiftManagement/queryCopyLastShiftMachineAllocation': call => {
    // Uses only the checks and lookups of `requestedAllocation`; the present bindings and the
    // moment aren't needed for copying.
    const { process, job, shift } = requestedAllocation(call)
    copyLastAllocation(call.world, call.user.factory, process.code, job, shift)
  },

  'GET mesmultidata/shiftManagement/queryMachineAllocationSwapResult': call => {
    const { world } = call
    const { shift, bindings, moment } = requestedAllocation(call)
    return [...new Set(bindings.map(({ person }) => person))].map(person => {
      const all = bindings.filter(binding => binding.person === person)
      const present = all.filter(binding => includesTime(binding, moment))
      // Somebody with no binding at `moment` still gets a row, made from all their bindings in the
      // shift, merged by machine.
      const own = present.length ? present : mergeByMachine(world, all)
      // Somebody on leave can still be replaced until the planned end.
      const planned = plannedOf(world, person, shift)
        .filter(({ machine, to }) => to > moment && own.some(binding => binding.machine === machine))
      // The end can come from the plan: if a leave cut the binding at 15:00 but 20:00 was planned
      // at the same machine, `to` is 20:00. Since `from` is replaced too, the `itemId` of this row
      // may fit no binding. `itemIds` is built from `own` and is what a replacement request sends
      // back.
      return {
        ...shiftTimes(shift),
        ...bindingRow({ ...own[0]!, from: firstStart(present.length ? present : all), to: lastEnd([...own, ...planned]) }),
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
    // Reverses the `join` that wrote `itemIds`.
    const bindings = String(body.itemIds ?? '').split(',').map(id => bindingBy(world, id))
    const successor = staffMember(world, user, body.swapJobNumber)
    // The successor and the people being replaced must all be among the leader's staff.
    for (const { person } of bindings) staffMember(world, user, person.workCode)
    // Nineteen characters keep the time up to the seconds and cut off any fraction or zone. A
    // share that is missing, not a number or zero becomes 1.
    replace(world, bindings, successor, readTime(String(body.actualStartTime).slice(0, 19)), Number(body.machineProportion) || 1)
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
        onDutyEndTime: writeTime(endOfStay(world, leaver, shift, { from, to: moment })),
        onPostCoefficient: coefficient,
        replacementEmployeeName: successor.name,
        replacementStartTime: writeTime(moment),
        replacementEndTime: writeTime(endOfStay(world, successor, shift, { from: moment, to: until })),
        machineCount: machines.length,
        machineNumberList: machines.map(machine => machineNames(machine).machineNo).join(','),
      })),

  'GET mesmultidata/shiftManagement/getShiftTeamSchedulingData': ({ world, user, query }) => {
    const team = teamBy(world, user, query.shiftTeamId)
    // Days on which no member has a roster entry are left out.
    return daysOfMonth(query.planDateByMonth).flatMap(day => dayOfTeam(world, team, day) ?? [])
  },

  'POST mesmultidata/shiftManagement/addShiftSchedulingData': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    const shift = shiftNamed(world, body.planTime, body.shiftCodeName)
    const { day } = shift
    // A member without a roster entry counts as free, like one with flag 2. Flag 3 is neither free
    // here nor working when a shift is removed, so such members are left alone in both directions.
    const free = team.members.filter(person => (dayOf(world, person, day)?.flag ?? 2) === 2)
    if (!free.length) refuse('小组当天已有排班')
    // Leaves out people who have got another shift since the removal.
    const taken = removedTogether(world).get(`${team.id} ${day}`)?.filter(person => free.includes(person)) ?? []
    // If three of five members lost their shift together, only those three get one now, although
    // the other two are free as well. Without such a record, all free members get it.
    for (const person of taken.length ? taken : free) assignShift(world, person, shift)
    // Forgets the record once it is used, so that it can't restrict a later assignment.
    removedTogether(world).delete(`${team.id} ${day}`)
  },

  'PUT mesmultidata/shiftManagement/deleteShiftSchedulingData': ({ world, user, query, body }) => {
    // Takes the fields from the body or the query; the query wins if both have them.
    const { planTime, shiftTeamId }: Record<string, unknown> = { ...body, ...query }
    const day = dayIn(planTime)
    const team = teamBy(world, user, shiftTeamId)
    // Must be collected before the removal, which changes the flags it reads.
    const working = team.members.filter(person => (dayOf(world, person, day)?.flag ?? 2) < 2)
    if (!working.length) refuse('小组当天没有排班')
    for (const person of working) removeShift(world, person, day)
    // The key has to match the one used when a shift is added: team id, space, day. A second
    // removal on the same day replaces the earlier list.
    removedTogether(world).set(`${team.id} ${day}`, working)
  },
})

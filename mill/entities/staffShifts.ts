/*
 * Lets leaders see and change the shifts of their people. The changes go through staffMember,
 * which finds the person and refuses one outside the leader's staff, before giveShift or freeDay
 * does the work. Reading goes through dayRow for a month and optionOf for the shifts on offer, so
 * both describe a shift in the same fields.
 */
import { writeDay, writeTime } from '../clock'
import { jobOfRole, jobs } from '../data/jobs'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { freeDay } from './bindings'
import { jobOf, personBy, staffOf, teamOf, type Person } from './people'
import { processes } from './processes'
import { dayOf, daysOfMonth, giveShift } from './roster'
import { endOfWork, groupName, keyOf, offeredOn, shiftAt, shiftNamed, type Shift } from './shifts'

/** Somebody whom a leader may schedule. */
export function staffMember(world: World, leader: Person, workCode: unknown): Person {
  const person = personBy(world, 'workCode', String(workCode)) ?? refuse('未找到该员工')
  // Compares the objects themselves, so staffOf and personBy have to hand out the same Person.
  return staffOf(world, leader).includes(person) ? person : refuse(`您不能调整${person.name}的排班`)
}

const optionOf = (shift: Shift) => ({
  shiftGroupId: keyOf(shift),
  shiftGroupsName: groupName(shift),
  shiftCodeName: shift.name,
  planTime: writeDay(shift.start),
  planStartTimeX: writeTime(shift.start),
  planEndTimeX: writeTime(endOfWork(shift)),
})

const jobTypeOf = (person: Person) => ({ jobTypeName: person.post.name, jobType: jobOf(person), deptCode: person.factory.parkCode })

/** A day of somebody's month, as leaders see it. */
export function dayRow(world: World, person: Person, day: string) {
  // Undefined on a free day, which callers drop with flatMap. A day taken away still gives a row:
  // it shows the shift of the person's turn, with flag 2.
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

/** What a leader's people work, his own shift first; who leads repairers chooses among all. */
function offeredTo({ world, user, query }: SignedInCall) {
  const staff = teamOf(world, user).filter(({ post }) => jobs.includes(jobOfRole(post.roleCode)))
  // A single person in a job that isn't shared is enough to offer every shift of the day.
  const all = staff.some(({ post }) => !jobOfRole(post.roleCode).isShared)
  // Otherwise the kinds on the team decide: a team of day people only is offered just the shifts
  // without a group.
  const kinds = new Set(staff.map(({ post }) => post.shift))
  return offeredOn(world, query.planTime).filter(({ group }) => all || kinds.has(group ? 'groups' : 'day'))
    .sort((a, b) => Number(b.group === user.group) - Number(a.group === user.group))
}

export default endpoints({
  // A leader's people, and those of their posts in the other groups, who may step in.
  'GET mesmultidata/shiftManagement/queryAllocationPerson': ({ world, user }) => {
    // Used for the order alone: the leader's own team comes first, the others after it.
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

  'GET mesmultidata/shiftManagement/getCurrentShiftDate': ({ world }) => writeDay(shiftAt(world).start),

  'GET mesmultidata/shiftManagement/getEmployeeShiftSchedulingData': ({ world, user, query }) => {
    // One's own month needs no place among the staff; anybody else's does.
    const person = query.jobNumber === user.workCode ? user : staffMember(world, user, query.jobNumber)
    return daysOfMonth(query.planDateByMonth).flatMap(day => dayRow(world, person, day) ?? [])
  },

  'GET mesmultidata/shiftManagement/queryShiftGroupsByPlanTime': call => {
    const { world, user, query } = call
    // Without a job number, or with his own, the leader gets what suits his team.
    if (!query.jobNumber || query.jobNumber === user.workCode) return offeredTo(call).map(optionOf)
    const person = staffMember(world, user, query.jobNumber)
    // For one person only shifts of his kind are offered, with a group or without, since checkFree
    // would refuse the other kind.
    return offeredOn(world, query.planTime).filter(({ group }) => Boolean(group) === Boolean(person.group)).map(optionOf)
  },

  'POST mesmultidata/shiftManagement/addEmployeeShiftSchedulingData': ({ world, user, body }) => {
    // The body may be one record or a list; flattening makes both a list, whose first entry is
    // taken.
    const [option] = [body].flat()
    // giveShift still refuses if the shift is closed to changes or the person already works that
    // day.
    giveShift(world, staffMember(world, user, option?.jobNumber), shiftNamed(world, option?.planStartTimeX, option?.shiftCodeName))
  },

  'PUT mesmultidata/shiftManagement/deleteEmployeeShiftSchedulingData': ({ world, user, body }) => {
    const [record] = [body].flat()
    // The first ten characters of the written start time are its day.
    freeDay(world, staffMember(world, user, record?.jobNumber), String(record?.planStartTimeX).slice(0, 10))
  },
})

/*
 * Splits colleagues of one post and group into small sub-teams and lets whoever leads them change
 * members, leader and shifts. Sub-teams cut from one set of colleagues share the very same mates
 * array, and moving people between them relies on that identity. Shifts are kept per person, so a
 * sub-team has no schedule of its own: it is read from its members and written to them one by one.
 */
import { writeDay } from '../clock'
import { jobOfRole, jobs } from '../data/jobs'
import { endpoints, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { freeDay } from './bindings'
import { machinesIn, plateOf } from './machines'
import { colleaguesOf, jobOf, people, teamOf, type Person } from './people'
import { dayOf, daysOfMonth, giveShift } from './roster'
import { shiftNamed } from './shifts'
import { dayRow } from './staffShifts'

/** Some people of one post and group, with the machines that they look after together. */
interface SubTeam {
  id: string
  name: string
  area: string
  /** Those who can belong to it. */
  mates: readonly Person[]
  members: Person[]
  leader?: Person
}

/**
 * Bounds the size of a sub-team in the initial split: 7 mates with a group stay together, 8 become
 * two sub-teams of 4.
 */
const most = 7

/**
 * Everybody is visited, but a set of colleagues yields its sub-teams just once, at its first
 * member. Without a group there are at least two.
 */
const subTeams = defineEntity('sub-teams', world => people(world).flatMap(first => {
  const mates = colleaguesOf(world, first)
  if (first !== mates[0] || mates.length < 2 || !jobs.includes(jobOfRole(first.post.roleCode))) return []
  const count = Math.max(Math.ceil(mates.length / most), first.group ? 1 : 2)
  const machines = machinesIn(world, first.factory, first.post.process)
  // Neighbouring parts round the same bound, so nobody is lost or taken twice. 16 mates in 3 parts
  // have the bounds 0, 5, 11 and 16, which gives 5, 6 and 5 people.
  const part = <T>(all: readonly T[], place: number) =>
    all.slice(Math.round(all.length * place / count), Math.round(all.length * (place + 1) / count))
  return Array.from({ length: count }, (_, place): SubTeam => {
    const [members, area] = [part(mates, place), part(machines, place)]
    return {
      id: `${first.workCode}${place + 1}`,
      name: `${first.post.name}${'一二三四'[place]}组`,
      area: area.length ? `${plateOf(area[0]!)}-${plateOf(area.at(-1)!)}号` : '',
      mates,
      members,
      leader: members[0],
    }
  })
}))

/**
 * Testing the first mate stands for the whole set. The team is looked up once, before the returned
 * test runs over the sub-teams.
 */
const leads = (world: World, user: Person) => {
  const team = new Set(teamOf(world, user))
  return ({ mates }: SubTeam) => team.has(mates[0]!)
}

/**
 * An unknown id and the id of another leader's sub-team get the same refusal.
 */
const teamBy = (world: World, user: Person, id: unknown): SubTeam =>
  subTeams(world).filter(leads(world, user)).find(team => team.id === id) ?? refuse('小组不存在')

const groupOf = ({ mates }: SubTeam) => mates[0]!.group || '常白'

const candidateRow = (team: SubTeam) => (person: Person) => ({
  employeeId: person.userId,
  name: person.name,
  jobNumber: person.workCode,
  jobTypeName: person.post.name,
  jobType: jobOf(person),
  shiftGroupsName: person.group,
  isCurrentTeamMember: team.members.includes(person),
  isCurrentLeader: team.leader === person,
})

/** A day of a sub-team is that of whoever works on it. */
function dayOfTeam(world: World, { members }: SubTeam, day: string) {
  // Members without a flag for the day drop out. With the flags 2 and 1 the second member speaks
  // for the sub-team; among equal flags the sort keeps the order of the members.
  const [first] = members.map(person => ({ person, flag: dayOf(world, person, day)?.flag }))
    .filter(({ flag }) => flag !== undefined)
    .sort((a, b) => order.indexOf(a.flag!) - order.indexOf(b.flag!))
  return first ? dayRow(world, first.person, day) : undefined
}
/**
 * Ranks the flags by place, not by value: 2 comes last because it gives way to whatever else a
 * member has that day.
 */
const order = [0, 1, 3, 2]

export default endpoints({
  'GET mesmultidata/teamleader/queryData': ({ world, user }) => subTeams(world).filter(leads(world, user)).map(team => ({
    shiftTeamId: team.id,
    shiftGroupId: `G${team.id}`,
    shiftGroupName: groupOf(team),
    shiftSubTeamName: team.name,
    machineArea: team.area,
    subTeamLeader: team.leader?.name ?? '',
    subTeamLeaderId: team.leader?.userId ?? '',
    teamNumber: team.members.length,
    personInfos: team.members.map(({ name }) => name).join('、'),
  })),

  'POST mesmultidata/teamleader/selectAppShiftSubTeam': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    return team.members.map(candidateRow(team))
  },

  'POST mesmultidata/teamleader/queryRunningTeamMembers': ({ world, user, body }) => {
    // Offers the whole set of mates, where the members are only marked, so that others can be
    // picked to join.
    const team = teamBy(world, user, body.shiftTeamId)
    return team.mates.map(candidateRow(team))
  },

  'POST mesmultidata/teamleader/changeAppShiftSubTeam': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    team.leader = team.members.find(({ userId }) => userId === String(body.employeeId)) ?? refuse('该员工不在小组内')
  },

  // Nobody belongs to two: who comes leaves another.
  'POST mesmultidata/teamleader/changeAppShiftSubTeamEmployees': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    // A single id, a list and nothing at all become one flat list. An id that fits no mate refuses
    // here, before a membership has changed.
    const members = [body.employeeIds ?? []]
      .flat()
      .map(id => team.mates.find(({ userId }) => userId === String(id)) ?? refuse('该员工不能加入此小组'))
    // The list replaces the members, it doesn't add to them. If A has 1 and 2, B has 3 and 4, and
    // A is given 2 and 3, then B keeps 4 and 1 is left in neither.
    for (const other of subTeams(world).filter(({ mates }) => mates === team.mates)) {
      other.members = other === team ? [...new Set(members)] : other.members.filter(person => !members.includes(person))
      // A leader who is no longer a member loses the post, and nobody is put in his place.
      if (!other.members.includes(other.leader!)) other.leader = undefined
    }
  },

  'GET mesmultidata/shiftManagement/getShiftTeamSchedulingData': ({ world, user, query }) => {
    const team = teamBy(world, user, query.shiftTeamId)
    return daysOfMonth(query.planDateByMonth).flatMap(day => dayOfTeam(world, team, day) ?? [])
  },

  'POST mesmultidata/shiftManagement/addShiftSchedulingData': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    const shift = shiftNamed(world, body.planTime, body.shiftCodeName)
    // A missing day counts as 2, free. Members with another flag keep what they have, and the
    // refusal comes only if nobody is free.
    const free = team.members.filter(person => (dayOf(world, person, writeDay(shift.start))?.flag ?? 2) === 2)
    if (!free.length) refuse('小组当天已有排班')
    for (const person of free) giveShift(world, person, shift)
  },

  'PUT mesmultidata/shiftManagement/deleteShiftSchedulingData': ({ world, user, query, body }) => {
    // Where both carry a field, the query wins over the body.
    const { planTime, shiftTeamId }: Record<string, unknown> = { ...body, ...query }
    const day = String(planTime).slice(0, 10)
    // Only 0 and 1 count as working, so somebody with 3 is changed neither here nor when a shift
    // is added.
    const working = teamBy(world, user, shiftTeamId).members.filter(person => (dayOf(world, person, day)?.flag ?? 2) < 2)
    if (!working.length) refuse('小组当天没有排班')
    for (const person of working) freeDay(world, person, day)
  },
})

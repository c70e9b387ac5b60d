import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { jobOf, type Person } from '../world/people/people'
import { attendanceOf, includesState, teamOn } from '../world/shifts/attendance'
import { daysOfMonth, shiftOn } from '../world/shifts/roster'
import { leads, type SubTeam, subTeams, teamBy } from '../world/shifts/subTeams'

type Row = ReturnType<typeof attendanceOf>

const has = (state: string) => ({ status }: Row) => includesState(status, state)

/**
 * The tiles above the attendance of a month. Each has a function that tells whether a day counts for the tile, and is
 * keyed by its number in requests.
 */
const tiles: Record<string, (row: Row) => boolean> = {
  1: ({ status }) => status !== '旷工' && status !== '请假',
  2: has('迟到'),
  3: has('早退'),
  4: has('旷工'),
  5: has('请假'),
}

/** A person's attendance on each working day of a month up to now, newest first. */
const monthOf = (world: World, person: Person, yearMonth: string) =>
  daysOfMonth(yearMonth).filter(day => (shiftOn(world, person, day)?.start ?? Infinity) <= world.now())
    .map(day => attendanceOf(world, person, day)).reverse()

const groupOf = ({ candidates }: SubTeam) => candidates[0]!.group || '常白'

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

export default endpoints({
  /** The user's own attendance on one day. */
  'GET mesmultidata/shiftgroupbyuserdateT8/detail': ({ world, user, query: { planTime = '' } }) =>
    attendanceOf(world, user, planTime.slice(0, 10)),

  'GET mesmultidata/shiftgroupbyuserdateT8/details': ({ world, user, query: { planTime = '', status } }) => {
    const rows = monthOf(world, user, planTime.slice(0, 7))
    if (!rows.length) refuse('无排班')
    const [attendance, late, early, missingCard, leave] = Object.values(tiles).map(test => rows.filter(test).length)
    return {
      // In this response, `shiftCodeName` is the name of the day's shift. In others it tells whether the user works
      // in shifts or by day.
      shiftGroupByUserDateEntityList: rows
        .filter((status && tiles[status]) || (() => true))
        .map(row => ({ ...row, shiftCodeName: row.shiftCode })),
      shiftGroupByUserDateStatisticsVo: { attendance, late, early, missingCard, leave },
    }
  },

  /** The attendance of the people whom the user leads: all of them, or only those with one status. */
  'GET mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceDetails': ({ world, user, query }) => ({
    shiftGroupByUserDateEntityList: teamOn(world, user, query.planTime)
      .filter(({ status }) => !query.attendanceStatus || includesState(status, query.attendanceStatus)),
  }),

  /** The attendance of the user's people, without those whose shift hasn't begun. */
  'GET mesmultidata/shiftgroupbyuserdateT8/getCallAttendance': ({ world, user, query }) =>
    ({ shiftGroupByUserDateEntityList: teamOn(world, user, query.planTime).filter(({ kqStatus, status }) => status || kqStatus === '未排班') }),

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
    const team = teamBy(world, user, body.shiftTeamId)
    return team.candidates.map(candidateRow(team))
  },

  'POST mesmultidata/teamleader/changeAppShiftSubTeam': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    team.leader = team.members.find(({ userId }) => userId === String(body.employeeId)) ?? refuse('该员工不在小组内')
  },

  // Sets the members of a sub-team. A person belongs to only one sub-team, so new members are removed from their
  // former one.
  'POST mesmultidata/teamleader/changeAppShiftSubTeamEmployees': ({ world, user, body }) => {
    const team = teamBy(world, user, body.shiftTeamId)
    const members = [body.employeeIds ?? []]
      .flat()
      .map(id => team.candidates.find(({ userId }) => userId === String(id)) ?? refuse('该员工不能加入此小组'))
    for (const other of subTeams(world).filter(({ candidates }) => candidates === team.candidates)) {
      other.members = other === team ? [...new Set(members)] : other.members.filter(person => !members.includes(person))
      if (!other.members.includes(other.leader!)) other.leader = undefined
    }
  },
})

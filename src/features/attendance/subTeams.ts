import { alsoNamed, anyRecord, apiGet, apiPost, firstText, flag, idAsSent, listOf, number, orElse, record, text, type Read } from '@/core'
import type { PickedPerson } from '@/kit/pickers'
import { t } from '@/texts'

const teams = (name: string) => `mesmultidata/teamleader/${name}`

/** Some people of a shift group, with a leader and machines of their own. */
const readSubTeam = record({
  shiftTeamId: orElse(idAsSent, ''),
  shiftGroupId: idAsSent,
  /** The shift group, such as 甲. */
  shiftGroupName: text,
  shiftCodeName: text,
  shiftSubTeamName: text,
  machineArea: text,
  subTeamLeader: text,
  subTeamLeaderId: alsoNamed(text, 'subTeamLeaderCode', 'teamLeaderId'),
  teamNumber: number,
  /** The names of the members in one text. */
  personInfos: text,
})
export type SubTeam = Read<typeof readSubTeam>

/** The sub-teams that the user leads. */
export const getSubTeams = async () => await apiGet(teams('queryData'), listOf(readSubTeam)) ?? []

/** Returns the present data of a sub-team, such as its leader. */
export async function getSubTeam({ shiftTeamId }: SubTeam): Promise<SubTeam> {
  const team = (await getSubTeams()).find(other => other.shiftTeamId === shiftTeamId)
  if (!team) throw new Error(t('sub_team.none'))
  return team
}

/** A member of a sub-team, or a person who can join or lead it. */
export interface Candidate extends PickedPerson {
  employeeId: string
  isMember: boolean
  isLeader: boolean
  /** The other sub-team that the person belongs to now, and whether the person leads it. */
  belongsTo?: { team: string, isLeader: boolean }
}

type Fields = Record<string, unknown>

const leaderFlags = ['isCurrentLeader', 'currentLeader', 'isCurrentTeamLeader', 'isSelected']

export function readCandidates(records: readonly Fields[], { subTeamLeader, subTeamLeaderId }: SubTeam): Candidate[] {
  const isFlagged = (record: Fields) => leaderFlags.some(name => flag(record[name]))
  // The data of the team may be older than the flags, so they decide if there are any.
  const hasFlags = records.some(isFlagged)
  return records
    .map((record): Candidate => {
      const employeeId = firstText(record, 'employeeId', 'id', 'userId', 'empId')
      const name = firstText(record, 'name', 'employeeName', 'userName', 'username')
      return {
        employeeId,
        name,
        workCode: firstText(record, 'jobNumber', 'workCode'),
        jobTypeName: firstText(record, 'jobTypeName', 'postName'),
        groupName: firstText(record, 'shiftGroupsName', 'groupName'),
        isMember: flag(record.isCurrentTeamMember) === true,
        isLeader: hasFlags ? isFlagged(record)
          : subTeamLeaderId ? employeeId === subTeamLeaderId : !!name && name === subTeamLeader,
      }
    })
    .filter(({ employeeId }) => employeeId)
}

const getCandidates = async (name: string, team: SubTeam, data: Fields) =>
  readCandidates(await apiPost({ url: teams(name), data, changesData: false }, listOf(anyRecord)) ?? [], team)

export const getPossibleLeaders = (team: SubTeam) => getCandidates('selectAppShiftSubTeam', team, { shiftTeamId: team.shiftTeamId })
export const getPossibleMembers = (team: SubTeam) =>
  getCandidates('queryRunningTeamMembers', team, { shiftTeamId: team.shiftTeamId, shiftGroupName: team.shiftGroupName })

/** The people who are in a sub-team or can join it, with the sub-team that each of them would leave. */
export async function getMembersAndOthers(team: SubTeam, all: readonly SubTeam[]): Promise<Candidate[]> {
  const people = await getPossibleMembers(team)
  const others = all.filter(other => other.shiftTeamId !== team.shiftTeamId
    && people.some(({ name, isMember }) => !isMember && !!name && other.personInfos?.includes(name)))
  // Loads the members of sub-teams that list a person of the same name, to compare their ids. If this fails, the
  // person can still be added, but the app doesn't say which sub-team the person leaves.
  const members = await Promise.all(others.map(async other => {
    const own = await getPossibleMembers(other).catch(() => [])
    return own.filter(({ isMember }) => isMember)
      .map(({ employeeId, isLeader }) => [employeeId, { team: other.shiftSubTeamName ?? '', isLeader }] as const)
  }))
  const belongings = new Map(members.flat())
  return people.map(person => person.isMember ? person : { ...person, belongsTo: belongings.get(person.employeeId) })
}

export const changeLeader = ({ shiftTeamId }: SubTeam, { employeeId, name, workCode }: Candidate) =>
  apiPost({ url: teams('changeAppShiftSubTeam'), data: { shiftTeamId, employeeId, name, jobNumber: workCode } })

/** Replaces all members of a sub-team by the people with these ids. */
export const changeMembers = ({ shiftTeamId, shiftGroupId }: SubTeam, employeeIds: readonly string[]) =>
  apiPost({ url: teams('changeAppShiftSubTeamEmployees'), data: { shiftTeamId, shiftGroupId, employeeIds } })

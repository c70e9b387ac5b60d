import { apiGet, apiPost, rowsOf, told, type Rows } from '@/core'
import type { PickedPerson } from '@/kit/pickers'

const teams = (name: string) => `mesmultidata/teamleader/${name}`

/** Some people of one group who look after their machines together. */
export interface SubTeam {
  shiftTeamId: string
  shiftGroupId?: string | null
  /** The group that it belongs to, such as 甲. */
  shiftGroupName?: string | null
  shiftCodeName?: string | null
  shiftSubTeamName?: string | null
  machineArea?: string | null
  subTeamLeader?: string | null
  subTeamLeaderId?: string | null
  subTeamLeaderCode?: string | null
  teamLeaderId?: string | null
  teamNumber?: number | null
  /** The names of its people. */
  personInfos?: string | null
}

/** Those that the user leads. */
export const getSubTeams = async () => rowsOf(await apiGet<Rows<SubTeam>>(teams('queryData')))

/** Somebody who is in a sub-team, may come into it, or may lead it. */
export interface Candidate extends PickedPerson {
  employeeId: string
  isMember: boolean
  isLeader: boolean
}

type Fields = Record<string, unknown>

const leaderFlags = ['isCurrentLeader', 'currentLeader', 'isCurrentTeamLeader', 'isSelected']

export function readCandidates(records: readonly Fields[], team: SubTeam): Candidate[] {
  const leaderId = told({ ...team }, 'subTeamLeaderId', 'subTeamLeaderCode', 'teamLeaderId')
  return records
    .map((record): Candidate => {
      const employeeId = told(record, 'employeeId', 'id', 'userId', 'empId')
      const name = told(record, 'name', 'employeeName', 'userName', 'username')
      return {
        employeeId,
        name,
        workCode: told(record, 'jobNumber', 'workCode'),
        jobTypeName: told(record, 'jobTypeName', 'postName'),
        groupName: told(record, 'shiftGroupsName', 'groupName'),
        isMember: record.isCurrentTeamMember === true,
        isLeader:
          leaderFlags.some(flag => record[flag] === true)
          || (leaderId ? employeeId === leaderId : !!name && name === team.subTeamLeader?.trim()),
      }
    })
    .filter(({ employeeId }) => employeeId)
}

const getCandidates = async (name: string, team: SubTeam, data: Fields) =>
  readCandidates(rowsOf(await apiPost<Rows<Fields>>({ url: teams(name), data })), team)

export const getPossibleLeaders = (team: SubTeam) => getCandidates('selectAppShiftSubTeam', team, { shiftTeamId: team.shiftTeamId })
export const getPossibleMembers = (team: SubTeam) =>
  getCandidates('queryRunningTeamMembers', team, { shiftTeamId: team.shiftTeamId, shiftGroupName: team.shiftGroupName })

export const changeLeader = ({ shiftTeamId }: SubTeam, { employeeId, name, workCode }: Candidate) =>
  apiPost({ url: teams('changeAppShiftSubTeam'), data: { shiftTeamId, employeeId, name, jobNumber: workCode } })

/** Those who are in it from now on. */
export const changeMembers = ({ shiftTeamId, shiftGroupId }: SubTeam, employeeIds: readonly string[]) =>
  apiPost({ url: teams('changeAppShiftSubTeamEmployees'), data: { shiftTeamId, shiftGroupId, employeeIds } })

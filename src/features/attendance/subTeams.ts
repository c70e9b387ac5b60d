import { apiGet } from '@/core'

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
  teamNumber?: number | null
  /** The names of its people. */
  personInfos?: string | null
}

/** Those that the user leads. */
export async function getSubTeams(): Promise<SubTeam[]> {
  const reply = await apiGet<SubTeam[] | { data?: SubTeam[] | null } | null>('mesmultidata/teamleader/queryData')
  return (Array.isArray(reply) ? reply : reply?.data) ?? []
}

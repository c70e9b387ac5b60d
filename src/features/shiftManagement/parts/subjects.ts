/*
 * Gives people and sub-teams one common interface for loading, offering, giving and taking shifts.
 * The two builders close over their person or team and the leader, and pass each call on to the
 * matching request of the api. A day loaded with `getDays` can serve as `known` in `asks`, or be
 * handed to `take`.
 */
import type { SubTeam } from '@/features/attendance'
import { field, inOneLine, t, wordText } from '@/texts'
import { getDaysOf, getDaysOfTeam, giveShift, giveTeamShift, groupOf, takeShift, takeTeamShift, type ShiftsAsked } from '../api'
import type { OfferedShift, ShiftDay } from '../model/days'
import type { leaderOf, Side } from '../model/leaders'
import type { StaffMember } from '../model/people'

/** A person or sub-team whose shifts the leader changes. */
export interface Subject {
  key: string
  label: string
  person?: StaffMember
  getDays(month: string): Promise<ShiftDay[]>
  /**
   * Returns the parameters of the request for the shifts that can be given on a free day. `known` is another day of
   * the month, with data about the person that a free day lacks.
   */
  asks(planTime: string, known?: ShiftDay): ShiftsAsked
  offers(shift: OfferedShift): boolean
  give(date: string, shift: OfferedShift): Promise<unknown>
  take(date: string, day: ShiftDay): Promise<unknown>
}

type Leader = ReturnType<typeof leaderOf>

export const personSubject = (person: StaffMember, leader: Leader, side: Side): Subject => ({
  key: person.workCode,
  label: inOneLine(wordText(person.jobTypeName || person.jobType), person.workCode, person.name),
  person,
  getDays: month => getDaysOf(person.workCode, month),
  // With shares, the person's own department is skipped: that of the known day is sent, or else
  // the leader's. Without shares, the person's own comes first.
  asks: (planTime, known) => ({
    planTime,
    deptCode: (!side.hasShares && person.deptCode) || known?.deptCode || leader.deptCode,
    jobTypeName: known?.jobTypeName || person.jobTypeName,
    jobNumber: person.workCode,
  }),
  offers: () => true,
  // The date is dropped here, unlike for a team, so the request can take the day only from the
  // shift itself.
  give: (_, shift) => giveShift(shift, person),
  take: (_, day) => takeShift(day),
})

/**
 * The prefix in the key keeps a team apart from a person whose work code equals the team's id.
 */
export const teamSubject = (team: SubTeam, leader: Leader): Subject => ({
  key: `team ${team.shiftTeamId}`,
  label: `${team.shiftGroupName || '--'}，${team.shiftSubTeamName || '--'}`,
  getDays: month => getDaysOfTeam(team, month),
  asks: (planTime, known) => ({
    planTime,
    deptCode: known?.deptCode || leader.deptCode,
    jobTypeName: leader.leaderJobTypeName,
    jobNumber: '',
  }),
  // A team without a group can get every shift. For the group "甲", a shift with the code "1" and
  // the group name "甲" fits by its second name, and one of "乙" is left out.
  offers: ({ shiftCodeName, shiftGroupsName }) => !groupOf(team) || [shiftCodeName, shiftGroupsName].includes(groupOf(team)),
  give: (date, shift) => giveTeamShift(date, shift, team),
  take: (date, day) => takeTeamShift(day.planTime || date, team),
})

export const describeTeam = ({ shiftGroupName, machineArea, subTeamLeader }: SubTeam) =>
  `(${inOneLine(shiftGroupName || '--', machineArea, field(t('staffing.teamLeader'), subTeamLeader))})`

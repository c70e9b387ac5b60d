/*
 * Makes the requests of shift management: calendars, shifts of people and sub-teams, and the
 * allocation of people to machines. Replies pass through readers that turn them into typed rows.
 * Days and offered shifts keep what the back end sent in `received`, and giving or taking a
 * person's shift sends it back, so such objects have to come from the requests here. Requests
 * about machines share one AllocationContext, which selects the rows and also supplies times that
 * the rows lack.
 */
import {
  anyRecord, apiGet, apiPost, apiPut, dateOnly, listOf, listOrEmpty, orElse, record, shiftNameAt, text, textOrEmpty, time,
  type Id, type Read,
} from '@/core'
import type { SubTeam } from '@/features/attendance'
import { asSent } from '@/texts'
import { readAllocationRow, type allocationRows } from './model/allocation'
import { readOfferedShift, readShiftDay, type OfferedShift, type ShiftDay } from './model/days'
import { toStaff, type StaffMember } from './model/people'
import { readPostedPerson, readReplacement } from './model/replacements'
import { withShiftTimes, type ShiftTimes } from './model/times'

const managementUrl = (name: string) => `mesmultidata/shiftManagement/${name}`

/** Returns the shift group that is working now, or 甲 if it is unknown. */
export const getGroupOnDuty = () => apiGet('mesmultidata/ZelShiftSchedule/shiftNow', record({ shiftGroupCode: text }))
  .then(shift => asSent(['甲', '乙', '丙']).find(group => group === shift?.shiftGroupCode), () => undefined)
  .then(group => group ?? asSent('甲'))

/**
 * Returns the names of the shifts in a month, keyed by date. Without `shiftGroupName` these are the user's shifts. If the
 * back end sends no names, the start tells early from late shifts.
 */
export async function getShiftsOfMonth(params: { yearMonth: string, shiftGroupName?: string }): Promise<Record<string, string>> {
  // The fallback to an empty text lets the start be sliced below even if the back end sends none.
  const readShift = record({ planStartTimeX: orElse(time, ''), shiftCodeName: text })
  const shifts = await apiGet({ url: 'mesmultidata/ZelShiftSchedule/month/list', params }, listOf(readShift))
  // The first ten characters of a start are its date. If two shifts start on the same date, the
  // later one in the list wins.
  return Object.fromEntries((shifts ?? []).map(({ planStartTimeX: start, shiftCodeName }) =>
    [start.slice(0, 10), shiftCodeName || shiftNameAt(start)]))
}

/**
 * The records are let through with all their fields, because toStaff does the reading.
 */
export const getStaff = async (params: { leaderJobTypeName: string, deptCode: string }) =>
  toStaff(await apiGet({ url: managementUrl('queryAllocationPerson'), params }, listOrEmpty(anyRecord)))

/**
 * The days returned here can be given to takeShift, as they keep the received row.
 */
export const getDaysOf = (jobNumber: string, planDateByMonth: string) =>
  apiGet({ url: managementUrl('getEmployeeShiftSchedulingData'), params: { jobNumber, planDateByMonth } }, listOrEmpty(readShiftDay))

export interface ShiftsAsked { planTime: string, deptCode: string, jobTypeName: string, jobNumber?: string }

export const getOfferedShifts = (asked: ShiftsAsked): Promise<OfferedShift[]> =>
  apiGet({ url: managementUrl('queryShiftGroupsByPlanTime'), params: { ...asked, queryType: 1 } }, listOrEmpty(readOfferedShift))

/**
 * The person's fields come after the received ones, so they replace fields of the same name in the
 * offered shift. The back end gets a list, even for one shift.
 */
export const giveShift = (shift: OfferedShift, { workCode, name, jobTypeName }: StaffMember) =>
  apiPost({ url: managementUrl('addEmployeeShiftSchedulingData'), data: [{ ...shift.received, jobNumber: workCode, username: name, jobTypeName }] })

/**
 * Sends the whole day as it was received, so a day put together by hand won't do.
 */
export const takeShift = (day: ShiftDay) => apiPut({ url: managementUrl('deleteEmployeeShiftSchedulingData'), data: [day.received] })

/** The name of the sub-team's shift group, in the form that requests need. */
export const groupOf = ({ shiftCodeName, shiftGroupName }: SubTeam) => shiftCodeName || shiftGroupName || ''

/**
 * Selects by the same team id and group text that giveTeamShift and takeTeamShift send, so all
 * three speak of the same shifts.
 */
export const getDaysOfTeam = (team: SubTeam, planDateByMonth: string) => apiGet({
  url: managementUrl('getShiftTeamSchedulingData'),
  params: { planDateByMonth, shiftTeamId: team.shiftTeamId, shiftGroupCode: groupOf(team) },
}, listOrEmpty(readShiftDay))

/**
 * Unlike giveShift, this picks single fields instead of sending the received shift. The team's own
 * group comes first: a team of group 甲 that is offered a shift of 乙 sends 甲, and 乙 is sent only if
 * the team names no group.
 */
export const giveTeamShift = (planTime: string, shift: OfferedShift, team: SubTeam) => apiPost({
  url: managementUrl('addShiftSchedulingData'),
  data: {
    shiftTeamId: team.shiftTeamId,
    shiftGroupId: team.shiftGroupId || shift.shiftGroupId || '',
    planTime,
    planStartTimeX: shift.planStartTimeX,
    planEndTimeX: shift.planEndTimeX,
    shiftCodeName: groupOf(team) || shift.shiftCodeName,
    dataType: 1,
  },
})

/**
 * Needs no received row, since day, team and group together name the shift.
 */
export const takeTeamShift = (planTime: string, team: SubTeam) =>
  apiPut({ url: managementUrl('deleteShiftSchedulingData'), params: { planTime, shiftTeamId: team.shiftTeamId, shiftGroupCode: groupOf(team) } })

const readBoundMachine = record({
  itemId: textOrEmpty,
  machineName: text,
  machineNo: text,
  machineProportion: text,
})

export type BoundMachine = Read<typeof readBoundMachine>

export const getBoundMachines = (params: { planTime: string, jobNumber: string, deptCode: string }) =>
  apiGet({ url: managementUrl('queryMyBoundMachine'), params }, listOrEmpty(readBoundMachine))

/** The day on which the running shift began. */
export const getShiftDate = () => apiGet(managementUrl('getCurrentShiftDate'), dateOnly)

/**
 * The people at machines that a request reads or changes. They are selected by shift, process and job. `times` and
 * `shiftCodeName` aren't sent: some back ends leave the times out of the rows, which then get them from here.
 */
export interface AllocationContext {
  times: ShiftTimes
  shiftCodeName: string
  planTime: string
  deptCode: string
  shiftGroupName: string
  workProcedures: string
  leaderJobNum: string
  leaderJobTypeName: string
  jobCatelog: string
  entryType: string
}

/**
 * Passes on every field but these two, so a field added to AllocationContext is sent with each
 * request that uses this, unless it is taken out here as well.
 */
const paramsOf = ({ times: _, shiftCodeName: __, ...params }: AllocationContext) => params

/**
 * The times are filled in right after reading, because allocationRows later copies them from the
 * rows into what it sends.
 */
export const getAllocation = async (context: AllocationContext) => withShiftTimes(
  await apiGet({ url: managementUrl('queryMachineAllocation'), params: paramsOf(context) }, listOrEmpty(readAllocationRow)),
  context.times,
)

/**
 * Changes data although it is a GET, which `changesData` makes known. The reply isn't read into
 * rows; getAllocation does that.
 */
export const copyLastShift = (context: AllocationContext) =>
  apiGet({ url: managementUrl('queryCopyLastShiftMachineAllocation'), params: paramsOf(context), changesData: true })

/**
 * Expects the ids of bindings between people and machines, not of machines, so one person can be
 * removed while colleagues stay. Without the fallback, a missing `dataType` would be sent as the
 * text "undefined".
 */
export const freeMachines = (itemIds: readonly Id[], dataType: unknown) =>
  apiPost({ url: managementUrl('deleteMachineAllocationPerson'), params: { dataType: String(dataType ?? '') }, data: itemIds })

/**
 * Writing requests do send `shiftCodeName`, which paramsOf leaves out of the reading ones.
 */
interface Changed { planTime: string, shiftCodeName: string, entryType: string, jobCatelog: string }

/**
 * One request both removes and adds people. If A is at a machine and A and B are chosen,
 * allocationRows gives three rows: A marked as deleted, then A and B marked as added.
 */
export const allocate = (shift: Changed, rows: ReturnType<typeof allocationRows>) =>
  apiPost({ url: managementUrl('addMachineAllocation'), params: { ...shift, AutomaticAddSwitch: 1 }, data: rows })

/**
 * Takes the same context as getAllocation, but its rows have a reader of their own.
 */
export const getPostedPeople = async (context: AllocationContext) => withShiftTimes(
  await apiGet({ url: managementUrl('queryMachineAllocationSwapResult'), params: paramsOf(context) }, listOrEmpty(readPostedPerson)),
  context.times,
)

/**
 * Takes a single object, whereas allocate takes a list of rows.
 */
export const replace = (shift: Changed, data: object) =>
  apiPost({ url: managementUrl('addMachineAllocationSwap'), params: { ...shift, AutomaticAddSwitch: 1 }, data })

export const getReplacements = (params: { employeeNum: string, planTime: string, shiftGroup: string }) =>
  apiGet({ url: managementUrl('queryTemporaryReplacementRecord'), params }, listOrEmpty(readReplacement))

import { apiGet, apiPost, apiPut, listOf, record, text, textOrEmpty } from '@/core'
import type { SubTeam } from '@/features/attendance'
import { asSent } from '@/texts'
import type { allocationRows, AllocationRow } from './model/allocation'
import type { OfferedShift, ShiftDay } from './model/days'
import { toStaff, type StaffMember } from './model/people'
import type { PostedPerson, Replacement } from './model/replacements'

const at = (name: string) => `mesmultidata/shiftManagement/${name}`

// The group on duty, with 甲 as default.

/** The group on duty; 甲 where nobody can tell. */
export const getGroupOnDuty = () => apiGet<{ shiftGroupCode?: string } | null>('mesmultidata/ZelShiftSchedule/shiftNow')
  .then(shift => asSent(['甲', '乙', '丙']).find(group => group === shift?.shiftGroupCode), () => undefined)
  .then(group => group ?? asSent('甲'))

/** Names of shifts by date, of the user or of a group. */
export async function getShiftsOfMonth(params: { yearMonth: string, shiftGroupName?: string }): Promise<Record<string, string>> {
  const readShift = record({ planStartTimeX: textOrEmpty, shiftCodeName: text })
  const shifts = await apiGet({ url: 'mesmultidata/ZelShiftSchedule/month/list', params }, listOf(readShift))
  return Object.fromEntries((shifts ?? []).map(({ planStartTimeX, shiftCodeName }) => [planStartTimeX.slice(0, 10), shiftCodeName ?? '']))
}

// The schedule of a person or sub-team.

export const getStaff = async (params: { leaderJobTypeName: string, deptCode: string }) =>
  toStaff(await apiGet<Record<string, unknown>[] | null>({ url: at('queryAllocationPerson'), params }) ?? [])

export const getDaysOf = async (jobNumber: string, planDateByMonth: string) =>
  await apiGet<ShiftDay[] | null>({ url: at('getEmployeeShiftSchedulingData'), params: { jobNumber, planDateByMonth } }) ?? []

export interface ShiftsAsked { planTime: string, deptCode: string, jobTypeName: string, jobNumber?: string }

export const getOfferedShifts = async (asked: ShiftsAsked): Promise<OfferedShift[]> =>
  await apiGet<OfferedShift[] | null>({ url: at('queryShiftGroupsByPlanTime'), params: { ...asked, queryType: 1 } }) ?? []

export const giveShift = (shift: OfferedShift, { workCode, name, jobTypeName }: StaffMember) =>
  apiPost({ url: at('addEmployeeShiftSchedulingData'), data: [{ ...shift, jobNumber: workCode, username: name, jobTypeName }] })

export const takeShift = (day: ShiftDay) => apiPut({ url: at('deleteEmployeeShiftSchedulingData'), data: [day] })

/** The shift group of a sub-team, as requests name it. */
export const groupOf = ({ shiftCodeName, shiftGroupName }: SubTeam) => (shiftCodeName || shiftGroupName || '').trim()

export const getDaysOfTeam = async (team: SubTeam, planDateByMonth: string) => await apiGet<ShiftDay[] | null>({
  url: at('getShiftTeamSchedulingData'),
  params: { planDateByMonth, shiftTeamId: team.shiftTeamId, shiftGroupCode: groupOf(team) },
}) ?? []

export const giveTeamShift = (planTime: string, shift: OfferedShift, team: SubTeam) => apiPost({
  url: at('addShiftSchedulingData'),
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

export const takeTeamShift = (planTime: string, team: SubTeam) =>
  apiPut({ url: at('deleteShiftSchedulingData'), params: { planTime, shiftTeamId: team.shiftTeamId, shiftGroupCode: groupOf(team) } })

interface BoundMachine {
  itemId: string
  machineName?: string | null
  machineNo?: string | null
  machineProportion?: string | number | null
}

export const getBoundMachines = async (params: { planTime: string, jobNumber: string, deptCode: string }) =>
  await apiGet<BoundMachine[] | null>({ url: at('queryMyBoundMachine'), params }) ?? []

// The allocation of people to machines. `getShiftDate` returns the day on which the running shift began.

/** The day on which the running shift began. */
export const getShiftDate = () => apiGet<string | null>(at('getCurrentShiftDate'))

/** The shift, process and job that an allocation is about. */
export type AllocationContext = {
  planTime: string
  deptCode: string
  shiftGroupName: string
  workProcedures: string
  leaderJobNum: string
  leaderJobTypeName: string
  jobCatelog: string
  entryType: string
}

export const getAllocation = async (params: AllocationContext) =>
  await apiGet<AllocationRow[] | null>({ url: at('queryMachineAllocation'), params }) ?? []

export const copyLastShift = (params: AllocationContext) => apiGet({ url: at('queryCopyLastShiftMachineAllocation'), params })

export const freeMachines = (itemIds: readonly string[], dataType: unknown) =>
  apiPost({ url: at('deleteMachineAllocationPerson'), params: { dataType: String(dataType ?? '') }, data: itemIds })

interface Changed { planTime: string, shiftCodeName: string, entryType: string, jobCatelog: string }

export const allocate = (shift: Changed, rows: ReturnType<typeof allocationRows>) =>
  apiPost({ url: at('addMachineAllocation'), params: { ...shift, AutomaticAddSwitch: 1 }, data: rows })

export const getPostedPeople = async (params: AllocationContext) =>
  await apiGet<PostedPerson[] | null>({ url: at('queryMachineAllocationSwapResult'), params }) ?? []

export const replace = (shift: Changed, data: object) =>
  apiPost({ url: at('addMachineAllocationSwap'), params: { ...shift, AutomaticAddSwitch: 1 }, data })

export async function getReplacements(params: { employeeNum: string, planTime: string, shiftGroup: string }) {
  const reply = await apiGet<Replacement[] | null>({ url: at('queryTemporaryReplacementRecord'), params })
  return Array.isArray(reply) ? reply : []
}

import { told } from '@/core'

/** A person whose shifts and machines the leader can change. */
export interface StaffMember {
  workCode: string
  name: string
  /** The person's shift group, such as "甲". */
  groupName: string
  jobTypeName: string
  /** The code of the person's job. */
  jobType: string
  roleCnName: string
  roleEnName: string
  deptCode: string
}

type Fields = Record<string, unknown>

const toMember = (record: Fields): StaffMember => ({
  // Some back ends send 0 as `workCode` for everybody.
  workCode: [told(record, 'workCode'), told(record, 'jobNumber')].find(code => Number(code) !== 0) ?? '',
  name: told(record, 'name', 'employeeName', 'userName', 'username'),
  groupName: told(record, 'shiftGroupsName', 'shiftGroupName', 'groupName'),
  jobTypeName: told(record, 'jobTypeName', 'roleCnName', 'postName'),
  jobType: told(record, 'jobType', 'roleEnName'),
  roleCnName: told(record, 'roleCnName', 'jobTypeName'),
  roleEnName: told(record, 'roleEnName', 'jobType'),
  deptCode: told(record, 'deptCode'),
})

/** Converts records of people. If a person has several records, the last one is used. */
export function toStaff(records: readonly Fields[]): StaffMember[] {
  const staff = new Map(records.map(toMember).map(member => [member.workCode, member]))
  staff.delete('')
  return [...staff.values()]
}

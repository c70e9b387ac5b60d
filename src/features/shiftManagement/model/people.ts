import { firstText } from '@/core'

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
  workCode: firstText(record, 'workCode', 'jobNumber'),
  name: firstText(record, 'name', 'employeeName', 'userName', 'username'),
  groupName: firstText(record, 'shiftGroupsName', 'shiftGroupName', 'groupName'),
  jobTypeName: firstText(record, 'jobTypeName', 'roleCnName', 'postName'),
  jobType: firstText(record, 'jobType', 'roleEnName'),
  roleCnName: firstText(record, 'roleCnName', 'jobTypeName'),
  roleEnName: firstText(record, 'roleEnName', 'jobType'),
  deptCode: firstText(record, 'deptCode'),
})

/** Converts records of people. If a person has several records, the last one is used. */
export function toStaff(records: readonly Fields[]): StaffMember[] {
  const staff = new Map(records.map(toMember).map(member => [member.workCode, member]))
  staff.delete('')
  return [...staff.values()]
}

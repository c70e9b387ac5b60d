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

/** Values that some back ends send for a missing field. */
const missing: unknown[] = [0, '0', false]

const toMember = (sent: Fields): StaffMember => {
  const record = Object.fromEntries(Object.entries(sent).filter(([, value]) => !missing.includes(value)))
  return {
    workCode: told(record, 'workCode', 'jobNumber'),
    name: told(record, 'name', 'employeeName', 'userName', 'username'),
    groupName: told(record, 'shiftGroupsName', 'shiftGroupName', 'groupName'),
    jobTypeName: told(record, 'jobTypeName', 'roleCnName', 'postName'),
    jobType: told(record, 'jobType', 'roleEnName'),
    roleCnName: told(record, 'roleCnName', 'jobTypeName'),
    roleEnName: told(record, 'roleEnName', 'jobType'),
    deptCode: told(record, 'deptCode'),
  }
}

/** Converts records of people. If a person has several records, the last one is used. */
export function toStaff(records: readonly Fields[]): StaffMember[] {
  const staff = new Map(records.map(toMember).map(member => [member.workCode, member]))
  staff.delete('')
  return [...staff.values()]
}

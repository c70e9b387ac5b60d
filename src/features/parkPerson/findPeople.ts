import type { ParkDeptNode, ParkEmployee } from './store'

/** The people who are wanted, in their departments; nothing when there are none. */
export function findPeople(department: ParkDeptNode, isWanted: (employee: ParkEmployee) => boolean): ParkDeptNode | null {
  const employees = department.employees.filter(isWanted)
  const children = department.children.map(child => findPeople(child, isWanted)).filter(child => child !== null)
  const totalCount = children.reduce((sum, child) => sum + child.totalCount, employees.length)
  return totalCount ? { ...department, employees, children, directCount: employees.length, totalCount } : null
}

import type { ParkDeptNode, ParkEmployee } from './store'

/** Filters a department's people, with those of its subdepartments. Null when nobody is left. */
export function findPeople(department: ParkDeptNode, isWanted: (employee: ParkEmployee) => boolean): ParkDeptNode | null {
  const employees = department.employees.filter(isWanted)
  const children = department.children.map(child => findPeople(child, isWanted)).filter(child => child !== null)
  const totalCount = children.reduce((sum, child) => sum + child.totalCount, employees.length)
  return totalCount ? { ...department, employees, children, directCount: employees.length, totalCount } : null
}

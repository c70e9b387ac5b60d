import type { ParkDeptNode, ParkEmployee } from './store'

/** Returns a copy of the department with only the wanted people, also in its subdepartments. Null if no wanted person is left. */
export function findPeople(department: ParkDeptNode, isWanted: (employee: ParkEmployee) => boolean): ParkDeptNode | null {
  const employees = department.employees.filter(isWanted)
  const children = department.children.map(child => findPeople(child, isWanted)).filter(child => child !== null)
  const totalCount = children.reduce((sum, child) => sum + child.totalCount, employees.length)
  return totalCount ? { ...department, employees, children, directCount: employees.length, totalCount } : null
}

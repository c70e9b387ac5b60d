import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiGet, listOf, listOrEmpty, number, orElse, record, text, textOrEmpty, useSystemStore, type Read } from '@/core'
import { now } from '@/platform'
import { createResource, type Load } from '@/kit'

const readEmployee = record({ workCode: textOrEmpty, name: textOrEmpty, avatar: text, jobTypeName: textOrEmpty })
export type ParkEmployee = Read<typeof readEmployee>

/** The park, or one of its departments. */
export interface ParkDeptNode {
  deptId: number
  factoryCode?: string
  deptName: string
  /** 1 for the park, 2 for its mills, 3 and more for their departments. */
  levelNum: number
  /** The number of people in the department, without and with its subdepartments. */
  directCount: number
  totalCount: number
  employees: ParkEmployee[]
  children: ParkDeptNode[]
}

const trustedFor = 30 * 60_000

/** The people of the user's park by department. They are loaded again at each visit, since people come and go. */
export const useParkPersonStore = defineStore('parkPerson', () => {
  const system = useSystemStore()
  const answer = createResource({
    key: () => {
      const { tenantId, userId, parkCode, jobType } = system.sessionInfo ?? {}
      return jobType && { tenantId, userId, parkCode, jobType }
    },
    load: async () => ({ park: await getPeople(), at: now().getTime() }),
    empty: { park: null, at: 0 },
    persist: 'park_person_cache',
  })
  const isOld = () => now().getTime() - answer.data.at > trustedFor
  const people: Load<ParkDeptNode | null> = markRaw({
    get data() { return answer.data.park },
    /** A stored copy that is older than 30 minutes is only shown if loading fails. */
    get state() { return answer.busy && isOld() ? 'loading' : answer.state },
    get error() { return answer.error },
    get busy() { return answer.busy },
    reload: answer.reload,
  })
  return { people }
})

async function getPeople(): Promise<ParkDeptNode | null> {
  const parks = await apiGet('mesmultidata/organization/{jobType}/parkLeaderSubordinate/list', listOf(readDepartment))
  return parks?.[0] ?? null
}

const readDepartmentFields = record({
  deptId: orElse(number, 0),
  factoryCode: text,
  deptName: textOrEmpty,
  levelNum: orElse(number, 1),
  directCount: number,
  totalCount: number,
  employees: listOrEmpty(readEmployee),
  children: (sent): ParkDeptNode[] => listOf(readDepartment)(sent) ?? [],
})

/** Reads a department. Counts that the back end leaves out are worked out from the listed people. */
function readDepartment(sent: unknown): ParkDeptNode | undefined {
  const department = readDepartmentFields(sent)
  if (!department) return undefined
  const { employees, children, directCount = employees.length } = department
  const { totalCount = children.reduce((sum, child) => sum + child.totalCount, directCount) } = department
  return { ...department, directCount, totalCount }
}

/** Returns a copy of the department with only the wanted people, also in its subdepartments. Null if no wanted person is left. */
export function findPeople(department: ParkDeptNode, isWanted: (employee: ParkEmployee) => boolean): ParkDeptNode | null {
  const employees = department.employees.filter(isWanted)
  const children = department.children.map(child => findPeople(child, isWanted)).filter(child => child !== null)
  const totalCount = children.reduce((sum, child) => sum + child.totalCount, employees.length)
  return totalCount ? { ...department, employees, children, directCount: employees.length, totalCount } : null
}

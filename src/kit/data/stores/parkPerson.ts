import { defineStore } from 'pinia'
import { apiGet, useSystemStore } from '@/core'
import { createResource } from '../resource'

export interface ParkEmployee {
  workCode: string
  name: string
  avatar?: string
  jobTypeName: string
}

/** A department of the park with its people. */
export interface ParkDeptNode {
  deptId: number
  factoryCode?: string
  deptName: string
  /** 1 for the park itself. */
  levelNum: number
  /** Its own people, and those with all departments below. */
  directCount: number
  totalCount: number
  employees: ParkEmployee[]
  children: ParkDeptNode[]
}

/** The people of the user's park, department by department. */
export const useParkPersonStore = defineStore('parkPerson', () => {
  const system = useSystemStore()
  const people = createResource({
    key: () => {
      const { tenantId, userId, parkCode, jobType } = system.sessionInfo ?? {}
      return jobType && { tenantId, userId, parkCode, jobType }
    },
    load: getPeople,
    empty: null,
    persist: 'park_person_cache',
  })
  return { people }
})

async function getPeople(): Promise<ParkDeptNode | null> {
  const parks = await apiGet<ParkDeptNode[] | null>('mesmultidata/organization/{jobType}/parkLeaderSubordinate/list')
  return parks?.[0] ? complete(parks[0]) : null
}

/** The back end leaves out empty lists. */
const complete = ({ employees, children, ...department }: ParkDeptNode): ParkDeptNode => ({
  ...department,
  employees: employees ?? [],
  children: (children ?? []).map(complete),
})

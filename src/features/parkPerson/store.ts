import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiGet, useSystemStore } from '@/core'
import { now } from '@/platform'
import { createResource, type Load } from '@/kit'

export interface ParkEmployee {
  workCode: string
  name: string
  avatar?: string
  jobTypeName: string
}

/** A department of the park. */
export interface ParkDeptNode {
  deptId: number
  factoryCode?: string
  deptName: string
  /** 1 for the park itself. */
  levelNum: number
  /** Number of people in the department itself, and including subdepartments. */
  directCount: number
  totalCount: number
  employees: ParkEmployee[]
  children: ParkDeptNode[]
}

const trustedFor = 30 * 60_000

/** The people of the user's park by department. Each visit loads them again, since people come and go. */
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
    /** A stored copy older than a day only shows when loading fails. */
    get state() { return answer.busy && isOld() ? 'loading' : answer.state },
    get error() { return answer.error },
    get busy() { return answer.busy },
    reload: answer.reload,
  })
  return { people }
})

async function getPeople(): Promise<ParkDeptNode | null> {
  const parks = await apiGet<ParkDeptNode[] | null>('mesmultidata/organization/{jobType}/parkLeaderSubordinate/list')
  return parks?.[0] ? complete(parks[0]) : null
}

/** Adds the empty lists that the back end leaves out. */
const complete = ({ employees, children, ...department }: ParkDeptNode): ParkDeptNode => ({
  ...department,
  employees: employees ?? [],
  children: (children ?? []).map(complete),
})

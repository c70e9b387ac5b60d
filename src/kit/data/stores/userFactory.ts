import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, listOf, record, text, textOrEmpty, useSystemStore, type RoleCode } from '@/core'
import { createResource } from '../resource'

/** Reads a place that the user may view, such as a mill. */
const readUserFactory = record({
  parkCode: textOrEmpty,
  parkName: textOrEmpty,
  factoryCode: textOrEmpty,
  factoryName: textOrEmpty,
  /** The kind of place. Only mills ("Mill") are used. */
  type: text,
})

/** Roles that work for the mills granted to each person. */
const grantedRoles: RoleCode[] = ['PKZZG_USER', 'PKGDZ_USER', 'SYZG_USER', 'SYSZZ_USER', 'SYY_USER']

/** Whether people with this role work for the mills granted to them. */
export const hasGrantedMills = (role: string | null) => grantedRoles.some(one => one === role)

/** Whether people with this role can work for several mills. */
export const isOfSeveralMills = (role: string | null) => role === 'YQZ_USER' || role === 'PKKXG_USER' || hasGrantedMills(role)

/** The mills that the user may view, for roles that work for several mills. */
export const useUserFactoryStore = defineStore('userFactory', () => {
  const system = useSystemStore()
  const factories = createResource({
    key: () => grantedRoles.some(role => system.roleCodes.includes(role)) && system.sessionInfo?.userId,
    load: getUserFactories,
    empty: [],
  })
  return { factories, userFactories: computed(() => factories.data) }
})

async function getUserFactories() {
  const grants = await apiGet('admin/sysUserGrantFactory/currentUserFactories', listOf(readUserFactory))
  return (grants ?? []).filter(grant => grant.type === 'Mill')
}

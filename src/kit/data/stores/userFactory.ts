import { defineStore } from 'pinia'
import { computed } from 'vue'
import { apiGet, useSystemStore, type RoleCode } from '@/core'
import { createResource } from '../resource'

/** A mill that an external user can view. */
interface UserFactoryItem {
  parkCode: string
  parkName: string
  factoryCode: string
  factoryName: string
}

const grantedRoles: RoleCode[] = ['PKZZG_USER', 'PKGDZ_USER', 'SYZG_USER', 'SYSZZ_USER', 'SYY_USER']

/** The mills that the user has been granted. */
export const useUserFactoryStore = defineStore('userFactory', () => {
  const system = useSystemStore()
  const factories = createResource({
    key: () => grantedRoles.some(role => system.roleCodes.includes(role)) && system.sessionInfo?.userId,
    load: getUserFactories,
    empty: [],
  })
  return { factories, userFactories: computed(() => factories.data) }
})

async function getUserFactories(): Promise<UserFactoryItem[]> {
  const grants = await apiGet<(UserFactoryItem & { type: string })[] | null>('admin/sysUserGrantFactory/currentUserFactories')
  return (grants ?? []).filter(grant => grant.type === 'Mill')
}

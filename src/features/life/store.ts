import { defineStore } from 'pinia'
import { computed, markRaw, shallowRef } from 'vue'
import { onSessionEnd, useSystemStore } from '@/core'
import { createResource, extend, useTabs, useSource } from '@/kit'
import { getStay, getUserParks } from './api'

/** The parks of the user, and the user's stay in the selected park. Both are loaded as soon as a page needs them. */
export const useLifeStore = defineStore('life', () => {
  const system = useSystemStore()
  const workCode = computed(() => system.sessionInfo?.syncJobNumber)

  const parks = createResource({ key: () => workCode.value, load: getUserParks, empty: [] })
  const picked = shallowRef<string | null>(null)
  onSessionEnd(() => { picked.value = null })
  const entries = () => parks.data.map(({ parkId, parkName }) => ({ value: parkId, label: parkName }))
  const park = markRaw(extend(useTabs(entries, { picked }), { source: parks }))
  const selectedPark = computed(() => parks.data.find(({ parkId }) => parkId === park.selected))

  const ofPark = createResource({
    key: () => workCode.value && selectedPark.value && { workCode: workCode.value, parkCode: selectedPark.value.parkCode },
    load: getStay,
    empty: null,
  })
  /** The user's stay in the selected park. Null if there is none, or if the user has no park. */
  const stay = markRaw(extend(ofPark, {
    get state() { return parks.state === 'ready' && selectedPark.value ? ofPark.state : parks.state },
    get error() { return parks.error ?? ofPark.error },
    get busy() { return parks.busy || ofPark.busy },
    reload: async () => { await Promise.all([parks.reload(), ofPark.reload()]) },
  }))

  return { park, stay }
})

/** Returns the life store for use in a page. `parkId` selects a park. */
export function useLife({ parkId }: { readonly parkId?: string } = {}) {
  const life = useLifeStore()
  useSource(life.park.source)
  if (parkId) life.park.pick(parkId)
  return life
}

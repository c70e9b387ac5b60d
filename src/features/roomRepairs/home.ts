/*
 * Registers two home sections that share one card, loaded on demand, and differ only in the kind
 * of damage.
 */
import { defineHomeSections } from '@/home/sections'

const repairs = () => import('./cards/Repairs.vue')

defineHomeSections({
  HomeHotelRepair: { load: repairs, props: { kind: 'room' } },
  HomeCommonRepair: { load: repairs, props: { kind: 'area' } },
})

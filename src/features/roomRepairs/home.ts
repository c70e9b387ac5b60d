import { defineHomeSections } from '@/home/sections'

const repairs = () => import('./cards/Repairs.vue')

defineHomeSections({
  HomeHotelRepair: { load: repairs, props: { kind: 1 } },
  HomeCommonRepair: { load: repairs, props: { kind: 2 } },
})

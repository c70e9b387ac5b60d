/*
 * Registers the tending cards under the names of their home page sections, as a side effect of
 * being imported. Dynamic imports keep each card's code out of the start bundle until its loader
 * is called.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeGrandstand: () => import('./cards/Grandstand.vue'),
  'HomeMyWatch/XSWXG': () => import('./cards/WatchedMachines.vue'),
  'HomeMyWatch/WXGDZ': () => import('./cards/TeamMachines.vue'),
  HomeDailyWatchDetail: () => import('./cards/DailyTending.vue'),
  'HomeMyWatch/XSQJG': () => import('./cards/MachineNumbers.vue'),
  'HomeMyWatch/ZLTSG': () => import('./cards/MachineNumbers.vue'),
})

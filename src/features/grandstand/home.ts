/*
 * Registers home sections with cards that are imported on demand; two sections share one card.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  'HomeGrandstand': () => import('./cards/Grandstand.vue'),
  'HomeMyWatch/XSQJG': () => import('./cards/MachineNumbers.vue'),
  'HomeMyWatch/ZLTSG': () => import('./cards/MachineNumbers.vue'),
})

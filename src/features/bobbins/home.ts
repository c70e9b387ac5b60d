/*
 * Registers two home sections whose cards load on demand through dynamic imports.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeWindingOutput: () => import('./cards/TailYarnOutput.vue'),
  HomeRovingStock: () => import('./cards/RovingStock.vue'),
})

/*
 * Registers the home section for faulty spindles, whose card is imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeSingleSpindleAbnormal: () => import('./cards/SingleSpindles.vue') })

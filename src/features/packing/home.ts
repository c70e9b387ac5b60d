/*
 * Registers the dust packing card as a home section, whose component is imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeDustPacking: () => import('./cards/DustPacking.vue') })

/*
 * Registers the efficiency card as a home section, imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeEfficiencyAnalysis: () => import('./cards/MillEfficiency.vue') })

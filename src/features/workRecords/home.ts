/*
 * Registers the work record card, whose component is imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeDailyWorkRecord: () => import('./cards/DailyWorkRecord.vue') })

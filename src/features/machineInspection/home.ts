/*
 * Registers the home section `HomeCheckPoint`, whose card is loaded by dynamic import.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeCheckPoint: () => import('./cards/DailyRound.vue') })

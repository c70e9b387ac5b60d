/*
 * Registers the punch card as a home section, whose component is imported only on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeCheckInByShift: () => import('./cards/PunchCard.vue') })

/*
 * Registers the home card for care orders, imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeCareOrderZone: () => import('./cards/CareOrders.vue') })

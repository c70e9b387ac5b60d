/*
 * Registers the home section for the stock, whose card is imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeInventoryStatistics: () => import('./cards/FirstStock.vue') })

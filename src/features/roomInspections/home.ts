/*
 * Registers the home page section for room inspections, whose card is imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeApartmentInspection: () => import('./cards/Inspections.vue') })

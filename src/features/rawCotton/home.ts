/*
 * Registers the home card of cotton plates, whose component is imported dynamically.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeCottonPlate: () => import('./cards/CottonPlates.vue') })

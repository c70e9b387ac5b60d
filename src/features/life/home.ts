/*
 * Registers the home section `HomeMyLife`, whose card is loaded by dynamic import.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeMyLife: () => import('./cards/MyLife.vue') })

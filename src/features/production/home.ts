import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeProcessGridProductionStats: () => import('./cards/ProcessGrid.vue') })

import { defineHomeSections } from '@/home/sections'

defineHomeSections({ HomeGrandstand: () => import('./cards/Grandstand.vue') })

/*
 * Registers the shift calendar for the homes that show one, each with its own settings. The
 * registration happens when this module is imported. The calendar's component isn't loaded by
 * that, only by calling `load`, since the import above it brings in nothing but a type.
 */
import { defineHomeSections } from '@/home/sections'
import type { Calendar } from './cards/ShiftCalendar.vue'

const calendar = (props: Calendar) => ({ load: () => import('./cards/ShiftCalendar.vue'), props })
/**
 * Three homes share this one object, so a change here affects all of them.
 */
const workshop = calendar({ of: 'groups', tellsTurn: true, leadsTo: 'maintenance' })

defineHomeSections({
  'HomeSchedule/DQWXG': calendar({ of: 'user', tellsTurn: true }),
  'HomeSchedule/ZLTDG': calendar({ of: 'user', tellsTurn: true }),
  'HomeSchedule/XCQJG': calendar({ of: 'user' }),
  'HomeSchedule/ZLJL': calendar({ of: 'user' }),
  'HomeSchedule/XSJL': calendar({ of: 'user', leadsTo: 'production' }),
  'HomeSchedule/PKGDZ': calendar({ of: 'user', leadsTo: 'single' }),

  'HomeSchedule/HSG': calendar({ of: 'ownGroup', tellsTurn: true, namesGroup: true }),
  'HomeSchedule/XSZZ': calendar({ of: 'ownGroup', tellsTurn: true, leadsTo: 'production' }),
  'HomeSchedule/YZBZ': calendar({ of: 'groups', tellsTurn: true, namesGroup: true, leadsTo: 'production' }),
  'HomeSchedule/YYCZ': calendar({ of: 'groups', tellsTurn: true, leadsTo: 'production' }),

  'HomeSchedule/WXDQGDZ': workshop,
  'HomeScheduleDZ/WXGDZ': workshop,
  'HomeScheduleDZ/ZLGDZ': workshop,
  'HomeScheduleDZ/KTGDZ': calendar({ of: 'groups', tellsTurn: true, leadsTo: 'single' }),
})

import { definePage } from '@/core'

// Schedules and allocation of people: a page for production leaders, and one for maintenance leaders.

const management = () => import('./pages/ShiftManagement.vue')

export const shiftManagement = definePage<'workCode'>('mod/YZBZ/shiftManagement/shiftManagement', {
  title: 'shiftManagement.title',
  load: management,
})

export const maintenanceShiftManagement = definePage<'mode' | 'workCode' | 'singlePersonnel'>('mod/WXGDZ/shiftManagement/shiftManagement', {
  title: 'shiftManagement.title',
  load: management,
  props: { isMaintenance: true },
})

/** The page that divides a machine among several people. Its result is the share of each. */
export const assignShares = definePage<never, { coefficientMap: Record<string, string> }>(
  'mod/YZBZ/shiftManagement/assignCoefficientWeight',
  {
    title: 'staffing.assignShares',
    load: () => import('./pages/AssignShares.vue'),
  },
)

// Replacements of a person in a shift.

type ReplacementKeys = 'planTime' | 'workProcedures' | 'shiftGroupName' | 'employeeNum' | 'shiftStartTime' | 'shiftEndTime'

const replacements = (path: string) =>
  definePage<ReplacementKeys>(path, { title: 'staffing.replacements', load: () => import('./pages/Replacements.vue') })

export const shiftReplacements = replacements('mod/YZBZ/shiftManagement/shiftSwapRecord')
export const maintenanceReplacements = replacements('mod/WXGDZ/shiftManagement/shiftSwapRecord')

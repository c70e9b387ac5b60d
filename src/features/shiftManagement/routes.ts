import { definePage } from '@/core'

// The pages on which leaders change shifts and assign people to machines, one for production and one for maintenance.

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

/** The page on which the leader divides a machine among several people. It returns the share of each person. */
export const assignShares = definePage<never, { coefficientMap: Record<string, string> }>(
  'mod/YZBZ/shiftManagement/assignCoefficientWeight',
  {
    title: 'staffing.assignShares',
    load: () => import('./pages/AssignShares.vue'),
  },
)

// The pages with the replacements of one person in a shift.

type ReplacementKeys = 'planTime' | 'workProcedures' | 'shiftGroupName' | 'employeeNum' | 'shiftStartTime' | 'shiftEndTime'

const replacements = (path: string) =>
  definePage<ReplacementKeys>(path, { title: 'staffing.replacements', load: () => import('./pages/Replacements.vue') })

export const shiftReplacements = replacements('mod/YZBZ/shiftManagement/shiftSwapRecord')
export const maintenanceReplacements = replacements('mod/WXGDZ/shiftManagement/shiftSwapRecord')

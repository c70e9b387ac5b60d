import { definePage } from '@/core'

// Who works when, and at which machines: one page for the leaders of production, one for those of maintenance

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

/** Shares a machine among those who are to tend it together; answers with the share of each. */
export const assignShares = definePage<never, { coefficientMap: Record<string, string> }>(
  'mod/YZBZ/shiftManagement/assignCoefficientWeight',
  {
    title: 'staffing.assignShares',
    load: () => import('./pages/AssignShares.vue'),
  },
)

// Who took over somebody's machines in a shift

type ReplacementKeys = 'planTime' | 'workProcedures' | 'shiftGroupName' | 'employeeNum' | 'shiftStartTime' | 'shiftEndTime'

const replacements = (path: string) =>
  definePage<ReplacementKeys>(path, { title: 'staffing.replacements', load: () => import('./pages/Replacements.vue') })

export const shiftReplacements = replacements('mod/YZBZ/shiftManagement/shiftSwapRecord')
export const maintenanceReplacements = replacements('mod/WXGDZ/shiftManagement/shiftSwapRecord')

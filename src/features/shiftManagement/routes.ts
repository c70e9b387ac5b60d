import { definePage } from '@/core'

// Who works when, and at which machines: one page for the leaders of production, one for those of maintenance

export const shiftManagement = definePage<'workCode'>('mod/YZBZ/shiftManagement/shiftManagement', { title: 'shiftManagement.title' })

export const maintenanceShiftManagement = definePage<'mode' | 'workCode' | 'singlePersonnel'>('mod/WXGDZ/shiftManagement/shiftManagement', {
  title: 'shiftManagement.title',
})

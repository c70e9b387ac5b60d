import { definePage } from '@/core'

// A leader's people on a shift

export const groupStaff = definePage('mod/XSZZ/leader/staffList', { title: 'leader_module.subordinateDetailTitle' })
export const shiftStaff = definePage('mod/YZBZ/leader/staffList', { title: 'leader_module.subordinateDetailTitle' })
export const millStaff = definePage('mod/YYCZ/leader/staffList', { title: 'leader_module.subordinateDetailTitle' })
export const wipingStaff = definePage('mod/KCDZ/leader/staffList', { title: 'leader_module.subordinateDetailTitle' })
export const clerksStaff = definePage('mod/TJWY/staffList', { title: 'leader_module.subordinateDetailTitle' })

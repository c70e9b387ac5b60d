import type { RoleCode } from '@/core'

const countingDays: readonly (RoleCode | null)[] = ['SCZG_USER', 'YYCZ_USER', 'YQZ_USER', 'TJWY_USER']

/** Whether a leader sees the attendance of whole days. Other leaders see the attendance of single shifts. */
export const seesDays = (role: RoleCode | null) => countingDays.includes(role)

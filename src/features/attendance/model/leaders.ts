import type { RoleCode } from '@/core'

const countingDays: readonly (RoleCode | null)[] = ['SCZG_USER', 'YYCZ_USER', 'YQZ_USER', 'TJWY_USER']

/** Whether a leader looks at whole days; the others look at the shifts of their groups. */
export const seesDays = (role: RoleCode | null) => countingDays.includes(role)

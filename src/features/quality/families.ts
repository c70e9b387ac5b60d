import type { RoleCode } from '@/core'

/** Processes that one coach supervises together. */
export type Family = 'winding' | 'drawing'

interface Processes {
  codes: readonly string[]
  first: string
  /** The roles that choose a process. Other users see the first one. */
  roles?: readonly RoleCode[]
}

export const families: Record<Family, Processes> = {
  winding: { codes: ['WP_Winding', 'WP_Card'], first: 'WP_Winding', roles: ['QSLJL_USER'] },
  drawing: { codes: ['WP_Roving', 'WP_EndDraw', 'WP_PreDraw'], first: 'WP_EndDraw' },
}

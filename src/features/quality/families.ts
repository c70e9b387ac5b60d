import type { RoleCode } from '@/core'

/** A group of processes that one coach supervises. */
export type Family = 'winding' | 'drawing'

interface Processes {
  codes: readonly string[]
  first: string
  /** The roles that can choose a process; all other users see the `first` one. If missing, every user can choose. */
  roles?: readonly RoleCode[]
}

export const families: Record<Family, Processes> = {
  winding: { codes: ['WP_Winding', 'WP_Card'], first: 'WP_Winding', roles: ['QSLJL_USER'] },
  drawing: { codes: ['WP_Roving', 'WP_EndDraw', 'WP_PreDraw'], first: 'WP_EndDraw' },
}

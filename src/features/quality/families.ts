import type { RoleCode } from '@/core'

/** Processes whose machines one coach looks at together. */
export type Family = 'winding' | 'drawing'

interface Processes {
  codes: readonly string[]
  first: string
  /** Who chooses among them; all others see the first. */
  roles?: readonly RoleCode[]
}

export const families: Record<Family, Processes> = {
  winding: { codes: ['WP_Winding', 'WP_Card'], first: 'WP_Winding', roles: ['QSLJL_USER'] },
  drawing: { codes: ['WP_Roving', 'WP_EndDraw', 'WP_PreDraw'], first: 'WP_EndDraw' },
}

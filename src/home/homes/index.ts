import type { RoleCode } from '@/core'
import { notice, type Card } from './card'
import carding from './carding'
import drawing from './drawing'
import { logistics } from './logistics'
import management from './management'
import services from './services'
import spinning from './spinning'
import spinningSupport from './spinningSupport'
import winding from './winding'

export type { Card } from './card'

/** The home cards of each role. Only the support staff has no home of its own. */
export const homes: Record<Exclude<RoleCode, 'SUPPORT_ADMIN'>, Card[]> & Partial<Record<RoleCode, Card[]>> = {
  ...spinning,
  ...spinningSupport,
  ...winding,
  ...drawing,
  ...carding,
  ...services,
  ...management,
  SCZG_USER: management.YYCZ_USER,
}

/** Roles that keep the home of their role, even if the user also manages dormitories. */
const ownHomeFirst: RoleCode[] = [
  'XSDCG_USER', 'XSWXG_USER', 'DQWXG_USER', 'XSZZ_USER', 'YZBZ_USER', 'XSCOACH_USER', 'SCZG_USER', 'YYCZ_USER', 'YQZ_USER',
  'XSGDZ_USER', 'XSWXDZ_USER', 'ELEFOREMAN_USER', 'XSKCG_USER', 'XSKCZZ_USER', 'XSHSG_USER', 'XSUPKEEP_USER',
]

export function homeOf(role: RoleCode | null, managesDormitories: boolean): Card[] {
  if (managesDormitories && !(role && ownHomeFirst.includes(role))) return logistics
  return (role && homes[role]) ?? [notice]
}

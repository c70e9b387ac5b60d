import { foremen, type RoleCode } from '@/core'
import type { Card } from './card'
import carding from './carding'
import drawing from './drawing'
import { logistics } from './logistics'
import management from './management'
import services from './services'
import spinning from './spinning'
import spinningSupport from './spinningSupport'
import winding from './winding'

export type { Card } from './card'

/** The home cards of each role, without those that all homes have. Only the support staff has no home of its own. */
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

/** Roles that usually work by day. All others work in rotating shifts. */
const dayWorkers: RoleCode[] = [
  ...foremen, 'ELEFOREMAN_USER', 'XSWXDZ_USER', 'PKGDZ_USER', 'YYCZ_USER', 'SCZG_USER', 'XSKCG_USER', 'XSKCZZ_USER', 'XSHSG_USER',
  'XSUPKEEP_USER', 'XSCLEANER_USER', 'WORKSHOPCLEANER_USER', 'CXLDD_USER',
]

/** The card with the newest notice, which stands below the top card of each home. */
export const notice: Card = { section: 'HomeNotification' }
const life: Card = { section: 'HomeMyLife' }

/**
 * The attendance card. It looks different for day workers and for rotating shifts. The first shift in the user's list
 * decides; the role does so while the list is empty or not loaded.
 */
const punchCard = (role: RoleCode): Card =>
  ({ section: 'HomeCheckInByShift', props: { defaultShiftType: dayWorkers.includes(role) ? 1 : 2 } })

export function homeOf(role: RoleCode | null, managesDormitories: boolean): Card[] {
  const frame = ([top, ...others]: Card[]) => [...top ? [top] : [], notice, ...others, life]
  if (managesDormitories && !(role && ownHomeFirst.includes(role))) return frame(logistics)
  if (!role || !homes[role]) return frame([])
  return frame(role === 'YQZ_USER' ? homes[role] : [...homes[role], punchCard(role)])
}

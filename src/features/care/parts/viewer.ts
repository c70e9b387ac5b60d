import { useSystemStore, type RoleCode } from '@/core'
import { usePeriod } from '@/kit'

/** Whose machines all need the same kind of care: they read no types. */
const ofOneType: RoleCode[] = ['ZLWXG_USER', 'ZLGDZ_USER', 'KTWXG_USER', 'KTGDZ_USER']
/** Whose workshop has several work processes. */
export const ofSeveralProcesses: RoleCode[] = ['BCWXG_USER', 'BCGDZ_USER', 'QSLWXG_USER', 'QSLGDZ_USER']
/** They count by calendar days, all others by days of work. */
const leaders: RoleCode[] = ['XSGDZ_USER', 'YYCZ_USER', 'SCZG_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER']

const isOneOf = (roles: readonly RoleCode[]) => roles.some(role => role === useSystemStore().currentRole)

export const knowsTypes = () => !isOneOf(ofOneType)
export const knowsProcesses = () => isOneOf(ofSeveralProcesses)

export const useOwnDay = (asked?: string) => usePeriod(isOneOf(leaders) ? 'day' : 'shiftDay', { asked })

import type { SessionInfo } from '@/core'
import { asSent } from '@/texts'

const ELECTRIC_ROLES = ['DQWXG_USER', 'ELEFOREMAN_USER']
const WORKSHOP_DIRECTOR_ROLES = ['XSZZ_USER', 'ZLZZ_USER', 'BCZZ_USER', 'JBCZZ_USER', 'QSLZZ_USER']
const MONTHLY_SCHEDULE_ROLES = [
  'XSGDZ_USER', 'XSWXDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'ELEFOREMAN_USER', 'KTGDZ_USER', 'PKGDZ_USER',
]
/** Those who mend machines of several processes. */
const SEVERAL_PROCESSES_ROLES = [
  ...ELECTRIC_ROLES, 'ZLWXG_USER', 'ZLGDZ_USER', 'BCWXG_USER', 'BCGDZ_USER', 'QSLWXG_USER', 'QSLGDZ_USER',
]
const RECHECK_ROLES = ['XSGDZ_USER', 'XSWXDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER']

const LED_PROCESSES = asSent([
  { process: '络筒', by: ['ZLGDZ_USER', 'ZLCOACH_USER'] },
  { process: '粗纱', by: ['BCGDZ_USER', 'BCCOACH_USER'] },
  { process: '清花', by: ['QSLGDZ_USER', 'QSLJL_USER'] },
  { process: '空调', by: ['KTGDZ_USER'] },
])

/** Who looks at tasks: it decides what he sees of them and what he may do. */
export interface Viewer {
  name: string
  /** Sees the electricians' side of a task; everybody else the mechanics'. */
  electric: boolean
  /** Sees the whole task and does nothing to it. */
  director: boolean
  rechecks: boolean
  seesProcess: boolean
  /** Chooses from all shifts of the last weeks, not only from his own. */
  seesAllShifts: boolean
  /** The process that he leads, where it isn't spinning: "络筒" */
  leads?: string
}

/** Which of a user's roles make him an electrician: places differ in that. */
const electricTests = {
  any: (roles: string[]) => roles.some(role => ELECTRIC_ROLES.includes(role)),
  first: ([first = '']: string[]) => ELECTRIC_ROLES.includes(first),
  firstWorker: ([first]: string[]) => first === 'DQWXG_USER',
  never: () => false,
}

export interface ViewerOptions {
  electric?: keyof typeof electricTests
  knowsDirectors?: boolean
  /** Where the foreman of the electricians rechecks as well as those of the mechanics. */
  electricRechecks?: boolean
}

export function viewerOf(
  session: Pick<SessionInfo, 'name' | 'roleList'> | null,
  { electric = 'any', knowsDirectors = false, electricRechecks = false }: ViewerOptions = {},
): Viewer {
  const roles = (session?.roleList ?? []).map(role => role.roleCode)
  const hasOneOf = (codes: readonly string[]) => roles.some(role => codes.includes(role))
  return {
    name: session?.name.trim() ?? '',
    electric: electricTests[electric](roles),
    director: knowsDirectors && WORKSHOP_DIRECTOR_ROLES.includes(roles[0] ?? ''),
    rechecks: hasOneOf(RECHECK_ROLES) || (electricRechecks && roles.includes('ELEFOREMAN_USER')),
    seesProcess: hasOneOf(SEVERAL_PROCESSES_ROLES),
    seesAllShifts: hasOneOf(MONTHLY_SCHEDULE_ROLES),
    leads: LED_PROCESSES.find(({ by }) => hasOneOf(by))?.process,
  }
}

import {
  electricians, foremen, groupLeaders, processNames, repairers, workshopLedBy, workshops,
  type OtherRole, type ProcessCode, type RoleCode, type SessionInfo,
} from '@/core'

type Code = RoleCode | OtherRole

const recheckers: readonly Code[] = [...foremen, 'XSWXDZ_USER']
/** Roles that choose from all shifts of the last weeks. */
const readersOfAllShifts: readonly Code[] = [...recheckers, 'ELEFOREMAN_USER', 'PKGDZ_USER']
const menders: readonly Code[] = [...repairers, ...foremen, ...electricians, 'XSWXDZ_USER', 'PKGDZ_USER']
const isElectrician = (code: Code | undefined) => electricians.some(one => one === code)

/** Who looks at tasks: it decides what he sees of them and what he may do. */
export interface Viewer {
  name: string
  /** Sees the electricians' side of a task; everybody else the mechanics'. */
  electric: boolean
  /** Sees the whole task and does nothing to it. */
  director: boolean
  rechecks: boolean
  /** Belongs to a trade that grabs tasks. */
  mends: boolean
  /** The name of the process that the viewer works at: "细纱". Machines of others need theirs beside the number. */
  process?: string
  /** Chooses from all shifts of the last weeks, not only from his own. */
  seesAllShifts: boolean
  /** The process that he leads, where it isn't spinning: "络筒" */
  leads?: string
}

/** Which of a user's roles make him an electrician: places differ in that. */
const electricTests = {
  any: (roles: Code[]) => roles.some(isElectrician),
  first: ([first]: Code[]) => isElectrician(first),
  firstWorker: ([first]: Code[]) => first === 'DQWXG_USER',
  never: () => false,
}

export interface ViewerOptions {
  electric?: keyof typeof electricTests
  knowsDirectors?: boolean
  /** Where the foreman of the electricians rechecks as well as those of the mechanics. */
  electricRechecks?: boolean
}

export function viewerOf(
  session: Pick<SessionInfo, 'name' | 'roleList'> & Partial<SessionInfo> | null,
  { electric = 'any', knowsDirectors = false, electricRechecks = false }: ViewerOptions = {},
): Viewer {
  const roles = (session?.roleList ?? []).map(role => role.roleCode)
  const hasOneOf = (codes: readonly Code[]) => roles.some(role => codes.includes(role))
  const led = [workshops.winding, workshops.drawing, workshops.carding, workshops.airConditioning]
    .find(workshop => roles.some(role => workshopLedBy(role) === workshop))
  return {
    name: session?.name.trim() ?? '',
    electric: electricTests[electric](roles),
    director: knowsDirectors && groupLeaders.some(code => code === roles[0]),
    rechecks: hasOneOf(recheckers) || (electricRechecks && roles.includes('ELEFOREMAN_USER')),
    mends: hasOneOf(menders),
    process: processNames[session?.processName as ProcessCode],
    seesAllShifts: hasOneOf(readersOfAllShifts),
    leads: led && processNames[led.mainProcess],
  }
}

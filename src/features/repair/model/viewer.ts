import {
  electricians, foremen, groupLeaders, processNames, repairers, workshopLedBy, workshops,
  type OtherRole, type ProcessCode, type RoleCode, type SessionInfo,
} from '@/core'

type Code = RoleCode | OtherRole

const recheckers: readonly Code[] = [...foremen, 'XSWXDZ_USER']
/** Roles that can open all shifts of the last weeks. */
const readersOfAllShifts: readonly Code[] = [...recheckers, 'ELEFOREMAN_USER', 'PKGDZ_USER']
const menders: readonly Code[] = [...repairers, ...foremen, ...electricians, 'XSWXDZ_USER', 'PKGDZ_USER']
const isElectrician = (code: Code | undefined) => electricians.some(one => one === code)

/** The current user as a reader of tasks. Decides what the user sees and may do. */
export interface Viewer {
  name: string
  /** Sees the electricians' side of a task. All others see the mechanics' side. */
  electric: boolean
  /** Sees the whole task, but can't act on it. */
  director: boolean
  rechecks: boolean
  /** Belongs to a trade that grabs tasks. */
  mends: boolean
  /** The name of the viewer's work process, such as "细纱". Machines of other processes show theirs beside the number. */
  process?: string
  /** Can open all shifts of the last weeks, not only the own ones. */
  seesAllShifts: boolean
  /** The process that the viewer leads, unless it is spinning: "络筒" */
  leads?: string
}

/** The roles that count as electricians. Pages differ in this. */
const electricTests = {
  any: (roles: Code[]) => roles.some(isElectrician),
  first: ([first]: Code[]) => isElectrician(first),
  firstWorker: ([first]: Code[]) => first === 'DQWXG_USER',
  never: () => false,
}

export interface ViewerOptions {
  electric?: keyof typeof electricTests
  knowsDirectors?: boolean
  /** Whether the foreman of the electricians can recheck, like the foremen of the mechanics. */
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

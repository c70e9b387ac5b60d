import {
  electricians, foremen, groupLeaders, processNames, repairers, workshopLedBy, workshops,
  type OtherRole, type RoleCode, type SessionInfo,
} from '@/core'

type Code = RoleCode | OtherRole

const recheckers: readonly Code[] = [...foremen, 'XSWXDZ_USER']
/** Roles that can open all shifts of the last weeks, not only those that the user worked in. */
const readersOfAllShifts: readonly Code[] = [...recheckers, 'ELEFOREMAN_USER', 'PKGDZ_USER']
const menders: readonly Code[] = [...repairers, ...foremen, ...electricians, 'XSWXDZ_USER', 'PKGDZ_USER']
const isElectrician = (code: Code | undefined) => electricians.some(one => one === code)

/** Decides what the current user can see and do in the lists of repair tasks. */
export interface Viewer {
  name: string
  /** Whether the user sees the electricians' part of a task. All other users see the mechanics' part. */
  electric: boolean
  /** Tasks that count as the user's own, besides those with the user's name. */
  alsoOwns?: 'unnamedInRepair' | 'allAccepted'
  /** Whether the user sees the state of the whole task, but can't act on it. */
  director: boolean
  rechecks: boolean
  /** Whether the user's role can grab tasks. */
  mends: boolean
  /** Whether the user can open all shifts of the last weeks, not only those that the user worked in. */
  seesAllShifts: boolean
  /** The name of the process that the user leads, such as "络筒". Missing for leaders of spinning, which is the default process. */
  leads?: string
}

export interface ViewerOptions {
  /**
   * Whether electricians see their own part of a task. The first role that repairs machines decides whether a user is
   * an electrician. Default: true.
   */
  electric?: boolean
  /**
   * - `unnamedInRepair`: for pages with a single task, in which some back ends leave out the worker's name. Workers open
   *   these pages after they have grabbed the task.
   * - `allAccepted`: for the roller workshop, where only its foreman repairs.
   */
  alsoOwns?: Viewer['alsoOwns']
  knowsDirectors?: boolean
  /** Whether the section chief of the electricians can recheck repairs. */
  electricRechecks?: boolean
}

export function viewerOf(
  session: Pick<SessionInfo, 'name' | 'roleList'> & Partial<SessionInfo> | null,
  { electric = true, alsoOwns, knowsDirectors = false, electricRechecks = false }: ViewerOptions = {},
): Viewer {
  const roles = (session?.roleList ?? []).map(role => role.roleCode)
  const hasOneOf = (codes: readonly Code[]) => roles.some(role => codes.includes(role))
  const led = [workshops.winding, workshops.drawing, workshops.carding, workshops.airConditioning]
    .find(workshop => roles.some(role => workshopLedBy(role) === workshop))
  return {
    name: session?.name ?? '',
    electric: electric && isElectrician(roles.find(role => menders.includes(role))),
    alsoOwns,
    director: knowsDirectors && groupLeaders.some(code => code === roles[0]),
    rechecks: hasOneOf(recheckers) || (electricRechecks && roles.includes('ELEFOREMAN_USER')),
    mends: hasOneOf(menders),
    seesAllShifts: hasOneOf(readersOfAllShifts),
    leads: led && processNames[led.mainProcess],
  }
}

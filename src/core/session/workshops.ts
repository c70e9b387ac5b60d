import { asSent } from '@/texts'
import type { RoleCode } from './roles'

/** The work processes as the back end names them, without the ending "工序" (process). */
export const processNames = asSent({
  WP_Spinning: '细纱',
  WP_Winding: '络筒',
  WP_Package: '打包',
  WP_PreDraw: '预并',
  WP_Lap: '条并卷',
  WP_Combing: '精梳',
  WP_EndDraw: '末并',
  WP_Roving: '粗纱',
  WP_BL: '清花',
  WP_BP: '抓棉',
  WP_Card: '梳棉',
  WP_Auxiliary: '辅机设备',
  WP_AirConditioner: '空调',
})

export type ProcessCode = keyof typeof processNames

/** The id of the air conditioning, which is the same in every mill. The back end's list of processes lacks it. */
export const airConditioningId = 'A98A4838-B09E-4428-B41A-6E385160708E'

export interface Workshop {
  /** The work processes of the workshop, in the order in which the cotton passes them. */
  processes: readonly ProcessCode[]
  /** The process that represents the workshop in places that can show only one process. */
  mainProcess: ProcessCode
  repairer: RoleCode
  foreman: RoleCode
  groupLeaders: readonly RoleCode[]
  coach?: RoleCode
}

/** The workshops of a mill, with their work processes and roles. */
export const workshops = {
  spinning: {
    processes: ['WP_Spinning'],
    mainProcess: 'WP_Spinning',
    repairer: 'XSWXG_USER', foreman: 'XSGDZ_USER', groupLeaders: ['XSZZ_USER'], coach: 'XSCOACH_USER',
  },
  winding: {
    processes: ['WP_Winding', 'WP_Package'],
    mainProcess: 'WP_Winding',
    repairer: 'ZLWXG_USER', foreman: 'ZLGDZ_USER', groupLeaders: ['ZLZZ_USER'], coach: 'ZLCOACH_USER',
  },
  drawing: {
    processes: ['WP_PreDraw', 'WP_Lap', 'WP_Combing', 'WP_EndDraw', 'WP_Roving'],
    mainProcess: 'WP_Roving',
    repairer: 'BCWXG_USER', foreman: 'BCGDZ_USER', groupLeaders: ['BCZZ_USER', 'JBCZZ_USER'], coach: 'BCCOACH_USER',
  },
  carding: {
    processes: ['WP_BL', 'WP_BP', 'WP_Card', 'WP_Auxiliary'],
    mainProcess: 'WP_BL',
    repairer: 'QSLWXG_USER', foreman: 'QSLGDZ_USER', groupLeaders: ['QSLZZ_USER'], coach: 'QSLJL_USER',
  },
  airConditioning: {
    processes: ['WP_AirConditioner'],
    mainProcess: 'WP_AirConditioner',
    repairer: 'KTWXG_USER', foreman: 'KTGDZ_USER', groupLeaders: [], coach: undefined,
  },
} as const satisfies Record<string, Workshop>

const rows: readonly Workshop[] = Object.values(workshops)

export const foremen = rows.map(({ foreman }) => foreman)
export const repairers = rows.map(({ repairer }) => repairer)
export const groupLeaders = rows.flatMap(({ groupLeaders }) => groupLeaders)
export const coaches = rows.flatMap(({ coach }) => coach ?? [])

/** The roles of the electricians, who work in all workshops: the repairer and the foreman. */
export const electricians = ['DQWXG_USER', 'ELEFOREMAN_USER'] as const satisfies RoleCode[]

/** The roles that look after all machines of a workshop. Group leaders look only after those of their own processes. */
export const maintainersOf = ({ repairer, foreman, coach }: Workshop): readonly RoleCode[] =>
  [repairer, foreman, ...coach ? [coach] : []]

export const isForeman = (role: string | null | undefined) => foremen.some(foreman => foreman === role)

/** The workshop that a repairer, foreman, group leader or coach belongs to. */
export const workshopOf = (role: string | null | undefined) =>
  rows.find(workshop => [...maintainersOf(workshop), ...workshop.groupLeaders].some(one => one === role))

/** The workshop that a foreman or coach leads. */
export const workshopLedBy = (role: string | null | undefined) =>
  rows.find(({ foreman, coach }) => !!role && (role === foreman || role === coach))

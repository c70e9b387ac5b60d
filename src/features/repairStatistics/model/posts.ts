import { workshopLedBy, workshops, type RoleCode, type SessionInfo, type Workshop } from '@/core'
import { viewerOf } from '@/features/repair'
import { asSent } from '@/texts'
import type { RankingKind } from '../api'

type Roles = SessionInfo['roleList']

export const electricians = asSent('电气维修工')
const spinning = asSent(['细纱维修工', electricians])
const winding = asSent(['自络维修工', electricians])
const roving = asSent(['并粗维修工', electricians])
const carding = asSent(['清梳联维修工', electricians])

/**
 * The jobs whose rankings machine operators can open. In the ranking of reported faults it is their own job, in the
 * other rankings the repair workers of their machines.
 */
const tenders: Partial<Record<RoleCode, [reports: readonly string[], repairs: readonly string[]]>> = asSent({
  XSDCG_USER: [['细纱挡车工'], spinning],
  XSHSG_USER: [['细纱换纱工'], spinning],
  XSKCG_USER: [['细纱揩车工'], spinning],
  XSUPKEEP_USER: [['细纱保养工'], spinning],
  XSCLEANER_USER: [['细纱清洁工'], spinning],
  XSTDG_USER: [['细纱推地工'], spinning],
  ZLDCG_USER: [['自络挡车工'], winding],
  ZLTSG_USER: [['推管、纱工'], winding],
  CPDBG_USER: [['成品打包工'], winding],
  ZLTDG_USER: [['自络推地工'], winding],
  CSDCG_USER: [['粗纱挡车工'], roving],
  TJDCG_USER: [['条卷挡车工'], roving],
  JSDCG_USER: [['精梳挡车工'], roving],
  SMDCG_USER: [['梳棉挡车工'], carding],
  QHDCG_USER: [['清花挡车工'], carding],
  LCDBG_USER: [['滤尘打包工'], carding],
})

/** Group leaders. Unlike operators, they can also open the ranking of grabbed tasks. */
const groupLeaders: typeof tenders = asSent({
  XSZZ_USER: [['细纱挡车工'], spinning],
  ZLZZ_USER: [['自络挡车工'], winding],
  BCZZ_USER: [['粗纱挡车工', '预并挡车工', '末并挡车工'], roving],
  CXLDD_USER: [['粗细联调度'], roving],
  JBCZZ_USER: [['预并挡车工', '条卷挡车工', '精梳挡车工'], roving],
  QSLZZ_USER: [['清花挡车工', '梳棉挡车工', '预并挡车工'], ['清梳联维修工', '并粗维修工', electricians]],
})

const repairers: Partial<Record<RoleCode, string>> = asSent({
  XSWXG_USER: '细纱维修工',
  XSWXDZ_USER: '细纱维修工',
  XSGDZ_USER: '细纱维修工',
  ZLWXG_USER: '自络维修工',
  BCWXG_USER: '并粗维修工',
  QSLWXG_USER: '清梳联维修工',
  DQWXG_USER: electricians,
  ELEFOREMAN_USER: electricians,
})

/**
 * The jobs whose rankings a worker can open. Depending on the ranking, it is the worker's own job, or the repair
 * workers of the worker's machines.
 */
export function ownPosts([first]: Roles, kind: RankingKind): readonly string[] {
  const role = first?.roleCode as RoleCode
  if (repairers[role]) return [repairers[role]]
  // Operators of pre-drawing and of end-drawing frames share the role code BTDCG_USER. Only the name of the role
  // tells them apart.
  const [reports, repairs] =
    role === 'BTDCG_USER' ? [[first!.roleName].filter(Boolean), roving] : (tenders[role] ?? groupLeaders[role] ?? [[], []])
  if (kind === 'repair') return reports
  return kind === 'complete' || groupLeaders[role] ? repairs : []
}

/** The jobs that leaders can compare in rankings, by workshop. Users who lead several workshops get the first entry that fits. */
const ledPosts: { workshop: Workshop, tending: string, mending: string }[] = asSent([
  { workshop: workshops.carding, tending: '清花挡车工', mending: '清梳联维修工' },
  { workshop: workshops.drawing, tending: '粗纱挡车工', mending: '并粗维修工' },
  { workshop: workshops.winding, tending: '自络挡车工', mending: '自络维修工' },
])
const postsOfSpinning = asSent({ tending: '细纱挡车工', mending: '细纱维修工' })

/** The job that is selected when a leader opens a ranking. */
export function ledPost(roles: Roles, kind: RankingKind) {
  const { tending, mending } =
    ledPosts.find(({ workshop }) => roles.some(({ roleCode }) => workshopLedBy(roleCode) === workshop)) ?? postsOfSpinning
  if (kind === 'repair') return tending
  return viewerOf({ name: '', roleList: roles }).electric ? electricians : mending
}

/** The entry for all jobs without a ranking of their own. */
export const otherPosts = asSent('其他')

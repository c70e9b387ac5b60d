import { definePage, type Page } from '@/core'
import type { TextKey } from '@/texts'
import type { View } from './model'

type DetailKeys = 'taskId' | 'jobType'

export interface DetailActs {
  /** Whether the leader of the wiping can complete or cancel it on this page. */
  forLeader?: boolean
  /** Whether the section chief can cancel the wiping on this page. */
  forForeman?: boolean
}
const detail = (path: string, props: DetailActs = {}) => definePage<DetailKeys>(path, {
  title: 'wiping.detail',
  load: () => import('./pages/WipingDetail.vue'),
  props: { ...props },
})

export const wipingDetail = detail('mod/wiping/wipingOrderDetail')
export const crewDetail = detail('mod/KCG/wipingOrder/wipingOrderDetail', { forLeader: true })
export const foremanDetail = detail('mod/WXGDZ/wiping/wipingOrderDetail', { forForeman: true })

export interface WipingListOptions {
  view: View
  /**
   * Selects the wipings in the list. If missing, all wipings are shown.
   * - own: only the wipings of the user
   * - times: all wipings with their start and end, and a filter by state
   * - electricians: the wipings that electricians have joined, with their start and end
   */
  of?: 'own' | 'times' | 'electricians'
  /** Lists the wipings of a production day, which begins at 09:30, not those of a calendar day. */
  byProductionDay?: boolean
  /** Shows only today, without a choice of other days */
  isFixed?: boolean
  canCancel?: boolean
  hasHistory?: boolean
  detail?: Page<DetailKeys>
}

type ListKeys = 'workProcedureId' | 'workDate' | 'selectedShiftValue' | 'selectedProcessId' | 'selectedStatus'

const list = (path: string, title: TextKey, props: WipingListOptions) => definePage<ListKeys>(path, {
  title,
  load: () => import('./pages/WipingList.vue'),
  props: { ...props },
})

export const wipingPool = list('mod/wiping/wipingOrderList', 'wiping.today', { view: 'crew', isFixed: true, hasHistory: true })
export const crewPool = list('mod/KCG/wipingOrder/wipingOrderList', 'wiping.pool', {
  view: 'crew',
  isFixed: true,
  canCancel: true,
  hasHistory: true,
  detail: crewDetail,
})
export const foremanList = list('mod/WXGDZ/wiping/wipingOrderList', 'wiping.statistics', {
  view: 'lead',
  byProductionDay: true,
  canCancel: true,
  hasHistory: true,
  detail: foremanDetail,
})
export const todayList = list('mod/DQGDZ/wipingOrder/wipingOrderList', 'wiping.today', { view: 'told', isFixed: true })
export const workshopList = list('mod/ZLGDZ/wiping/wipingOrderList', 'wiping.statistics', { view: 'read' })
export const ownWipings = list('mod/wiping/wipingOrderHistory', 'wiping.history', { view: 'own', of: 'own', byProductionDay: true })
export const plannedWipings = list('mod/wiping/wipingStatisticsList', 'wiping.planned', {
  view: 'past',
  of: 'times',
  byProductionDay: true,
})
export const electriciansWipings = list('mod/DQGDZ/wipingOrder/wipingStatisticsList', 'wiping.withElectrician', {
  view: 'past',
  of: 'electricians',
  byProductionDay: true,
})

// After a wiping, its leader scores the machine. Then a coach takes the machine back and scores it too.

export const handOverRecord = definePage<'yearMonth' | 'source' | 'title' | 'status' | 'processId'>('mod/wiping/wipingHandOverRecord', {
  title: 'wiping.handOverRecord',
  load: () => import('./pages/HandOverRecord.vue'),
})

type ScoreKeys = 'processId' | 'yearMonth' | 'taskId'
const scoring = (path: string, type: 0 | 1) => definePage<ScoreKeys>(path, {
  title: 'wiping.score',
  load: () => import('./pages/Scoring.vue'),
  props: { type },
})

export const ownScoring = scoring('mod/KCDZ/wiping/wipingCheckEvaluation', 0)
export const handOverScoring = scoring('mod/YZBZ/wiping/wipingCheckEvaluation', 1)
export const checkResult = definePage<ScoreKeys>('mod/wiping/wipingCheckResult', {
  title: 'wiping.checkResult',
  load: () => import('./pages/CheckResult.vue'),
})

// The pages with the share of wipings that began on their planned day

const accuracy = (path: string, title: TextKey, period: 'day' | 'month') => definePage<'workDate'>(path, {
  title,
  load: () => import('./pages/PlanAccuracy.vue'),
  props: { period },
})

export const dayAccuracy = accuracy('mod/KCG/wipingOrder/planAccuracyDetail', 'wiping.dayAccuracy', 'day')
export const monthAccuracy = accuracy('mod/KCG/wipingOrder/planAccuracyMonthDetail', 'wiping.monthAccuracy', 'month')

export const monthAverage = definePage<'yearMonth'>('mod/KCG/wiping/wipingAverageTimeMonthly', {
  title: 'wiping_average_time_monthly.title',
  load: () => import('./pages/MonthAverage.vue'),
})

const analysis = (path: string, ofPark: boolean) =>
  definePage<'yearMonth' | 'source' | 'wipingProcessType' | 'workProcedureId' | 'factoryCode'>(path, {
    title: 'wiping_module.wipingAnalysisTitle',
    load: () => import('./pages/WipingAnalysis.vue'),
    props: { ofPark },
  })

export const wipingAnalysis = analysis('mod/wiping/wipingPlanDetail', false)
export const parkWipingAnalysis = analysis('mod/YQZ/wiping/wipingPlanDetail', true)

// The pages with the wiping plan of a month

const plan = (path: string, ofPark: boolean) => definePage<'yearMonth' | 'factoryCode'>(path, {
  title: 'wiping_module.title',
  load: () => import('./pages/WipingPlan.vue'),
  props: { ofPark },
})

export const wipingPlan = plan('mod/wiping/wipingPlan', false)
export const parkWipingPlan = plan('mod/YQZ/wiping/wipingPlan', true)

import type { RoleCode } from '@/core'
import type { ModuleCode, TaskCodes } from '../moduleCodes'
import type { SectionId } from '../sections/ids'

export type Homes = Partial<Record<RoleCode, Card[]>>

/** A card in the home of a role: which component it shows, the code under which it can be folded, and its props. */
export interface Card {
  section: SectionId
  moduleCode?: ModuleCode | TaskCodes
  props?: object
  /** The card is visible only to users who have at least one of these permissions. */
  permissions?: string[]
}

/** The props that a home passes to its cards. With them, the cards needn't know the user's role. */
interface SectionProps {
  HomeCareOrderZone: { onlyFigures: true, withoutRankings?: true }
  HomeCheckInByShift: { defaultShiftType: ShiftType }
  HomeCheckPoint: { inspects: boolean }
  HomeDailyWorkRecord: { canSubmit: boolean }
  HomeFineSpinningBreak: { showWipingPlan: boolean }
  HomeHandOver: { showScoreButton?: boolean, showCounts?: boolean }
  'HomeMyWatch/ZLTSG': { type: MachineType }
  HomeProcessGridProductionStats: { showFactoryTabs: boolean }
  HomeRepairList: { showRankingButtons: boolean }
  'HomeRepairOrder/WXGDZ': { showRankingButtons: boolean }
  'HomeRepairOrder/XSWXG': { showRankingButtons: boolean }
  HomeRollerAbnormal: { showFactorySwitch?: boolean, showSubmitRecord?: boolean }
  HomeRollerRegrind: { type: RollerType, factoryScoped?: boolean, readOnly?: boolean }
  HomeRovingChangePrediction: { readOnly: boolean }
  'HomeTopSection/groupLeader': { approvals?: readonly string[], showMore?: boolean }
  'HomeTopSection/WXGDZ': { adjustsTeams: boolean }
  HomewipingPlanAnalysis: { showAverageTime: boolean }
  HomeWipingStatistics: { canStart: boolean }
}

type PropsOf<Id extends SectionId> = Id extends keyof SectionProps ? SectionProps[Id] : never

/** 1: one long day shift, 2: rotating shifts */
type ShiftType = 1 | 2
/** 1: drafting rollers, 2: guide rollers */
type RollerType = 1 | 2
/** 1: winding machines, 2: spinning machines */
type MachineType = 1 | 2

export function card<Id extends SectionId>(section: Id, moduleCode?: ModuleCode | TaskCodes, props?: PropsOf<Id>): Card {
  return { section, moduleCode, props }
}

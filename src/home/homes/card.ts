import type { RoleCode } from '@/core'
import type { CodeGroup, ModuleCode, TaskCodes } from '../moduleCodes'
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
  HomeCheckPoint: { inspects: false }
  HomeDailyWorkRecord: { canSubmit: boolean }
  HomeFineSpinningBreak: { showWipingPlan: boolean }
  HomeHandOver: { showScoreButton?: boolean, showCounts?: boolean }
  'HomeMyWatch/ZLTSG': { /** 1: winding machines, 2: spinning machines */ type: 1 | 2 }
  HomeProcessGridProductionStats: { showFactoryTabs: boolean }
  HomeRepairList: { showRankingButtons: boolean }
  'HomeRepairOrder/WXGDZ': { showRankingButtons: boolean }
  'HomeRepairOrder/XSWXG': { showRankingButtons: boolean }
  HomeRollerAbnormal: { showFactorySwitch?: boolean, showSubmitRecord?: boolean }
  HomeRollerRegrind: { /** 1: drafting rollers, 2: guide rollers */ type: 1 | 2, factoryScoped?: boolean, readOnly?: boolean }
  HomeRovingChangePrediction: { readOnly: boolean }
  'HomeTopSection/groupLeader': { approvals?: readonly string[], showMore?: boolean }
  'HomeTopSection/WXGDZ': { adjustsTeams: true }
  HomewipingPlanAnalysis: { showAverageTime: boolean }
  HomeWipingStatistics: { canStart: boolean }
}

type PropsOf<Id extends SectionId> = Id extends keyof SectionProps ? Partial<SectionProps[Id]> : unknown

interface Entry {
  section: SectionId
  props?: object
  /** Replaces the usual code. A card with the code null can't be folded. */
  code?: ModuleCode | null
}

/** A card with props, or with a code of its own. */
export const card = <Id extends SectionId>(section: Id, { code, ...props }: PropsOf<Id> & Pick<Entry, 'code'>): Entry =>
  ({ section, code, props })

/** The names of cards in their codes, where these differ from our names. */
const codeNames: Partial<Record<SectionId, string>> = {
  'HomeScheduleDZ/KTGDZ': 'SCHEDULE',
  'HomeScheduleDZ/WXGDZ': 'SCHEDULE',
  'HomeScheduleDZ/ZLGDZ': 'SCHEDULE',
  'mod/energe/home': 'ENERGY_ANALYSIS',
  'mod/pushingWarning/home': 'PUSHING_WARNING',
  'mod/quality/home': 'QUALITY_ANALYSIS',
  'mod/qualityRoving/home': 'QUALITY_ANALYSIS',
  'mod/rovingBreak/home': 'ROVING_BREAK',
  'mod/warning/home': 'WARNING',
}

/** The code under which a card can be folded: `DCG_REPAIR_LIST` for HomeRepairList in a home of the group DCG. */
function codeOf(group: CodeGroup, section: SectionId): Card['moduleCode'] {
  if (section.startsWith('HomeTopSection')) return undefined
  const codeWith = (name: string) => `${group}_${name}` as ModuleCode
  if (section.startsWith('HomeRepairOrder'))
    return { repairTask: codeWith('REPAIR_ORDER_REPAIR_TASK'), alarmTask: codeWith('REPAIR_ORDER_ALARM_TASK') }
  return codeWith(codeNames[section] ?? section.replace(/^Home|\/.*/g, '').replace(/\B[A-Z]/g, '_$&').toUpperCase())
}

/** The cards of a home, from top to bottom. `group` is the group of their codes. */
export const home = (group: CodeGroup, entries: readonly (SectionId | Entry)[]) => entries.map((entry): Card => {
  const { section, props, code }: Entry = typeof entry === 'string' ? { section: entry } : entry
  return { section, props, moduleCode: code === null ? undefined : code ?? codeOf(group, section) }
})

import { definePage } from '@/core'
import type { TextKey } from '@/texts'
import { SpindleKind } from './spindleKind'

type ShiftKeys = 'selectedShiftValue' | 'shiftSource' | 'factoryCode'

// Pages that list the end breaks of a shift by frame. `Overview` holds the differences between these pages.

export interface Overview {
  /**
   * The shifts to choose from: "generated" offers the two shifts of each day, "global" the shifts that the back end
   * lists. The query of the page can replace this.
   */
  shiftSource?: 'global' | 'generated'
  /** Shows the areas of the floor as tiles, which filter the frames. */
  byPartition?: boolean
  /** The parameter `type` of the request. Each page sends a fixed value. */
  type?: number
  /** Shows one figure for both sides of a frame. */
  sidesAsOne?: boolean
}

const overview = (path: string, props: Overview) => definePage<ShiftKeys | 'shiftSchedule'>(path, {
  title: 'fineSpinningBreak.pageTitle',
  load: () => import('./pages/BreakOverview.vue'),
  props: { ...props },
})

export const breakOverview = overview('mod/XSZZ/break/fineSpinningBreakList', { byPartition: true })
export const parkBreakOverview = overview('mod/YQZ/break/fineSpinningBreakList', { shiftSource: 'global', type: 1 })
export const foremanBreakOverview = overview('mod/WXGDZ/break/fineSpinningBreakList', { shiftSource: 'generated', sidesAsOne: true })
export const changerBreakOverview = definePage<'selectedShiftValue'>('mod/HSG/break/fineSpinningBreakList', {
  title: 'fineSpinningBreak.pageTitle',
  load: () => import('./pages/ChangerBreakOverview.vue'),
})

// Pages about faulty spindles, and about spindles whose ends broke at a start

const spindles = (path: string, title: TextKey, type: SpindleKind) => definePage<ShiftKeys | 'machineNum'>(path, {
  title,
  load: () => import('./pages/AbnormalSpindles.vue'),
  props: { type },
})

export const emptySpindles = spindles('mod/XSZZ/break/emptySpindleDetail', 'fineSpinningBreak.emptySpindleTitle', SpindleKind.empty)
export const laggingSpindles = spindles('mod/XSZZ/break/laggingSpindleDetail', 'fineSpinningBreak.laggingSpindleTitle', SpindleKind.lagging)
export const weakTwistSpindles = spindles(
  'mod/XSZZ/break/weakTwistSpindleDetail',
  'fineSpinningBreak.weakTwistSpindleTitle',
  SpindleKind.weakTwist,
)

export const startBreaks = definePage<ShiftKeys | 'machineNum'>('mod/XSZZ/break/startBreakDetail', {
  title: 'fineSpinningBreak.luoshaStartBreak',
  load: () => import('./pages/StartBreaks.vue'),
})

/** The spindles whose ends broke as a frame started after a doffing. The query names the doffing to highlight. */
export const startBreakSpindles = definePage<ShiftKeys | 'machineNum' | 'highlightStartTime' | 'highlightEndTime'>(
  'mod/XSZZ/break/startBreakSpindleDetail',
  {
    title: 'fineSpinningBreak.startBreakSpindle',
    load: () => import('./pages/StartBreakSpindles.vue'),
  },
)

/** The faulty spindles of a machine in a shift and the two shifts before. `spindleHistoryOf` makes the query. */
export const spindleHistory = definePage<'machines' | 'workStartTime' | 'lastStartTime'>('mod/spindle/laggingSpindleHistory', {
  title: 'spindle_module.laggingSpindleStatistics',
  load: () => import('./pages/SpindleHistory.vue'),
})

// Pages that compare the frames of a shift

const joints = (path: string, ofPark = false) => definePage<ShiftKeys | 'shiftSchedule' | 'field'>(path, {
  title: 'fineSpinningBreak.dayBreakStat',
  load: () => import('./pages/FrameJoints.vue'),
  props: { ofPark },
})

/** The query key `field` names the column to sort by. */
export const frameJoints = joints('mod/XSZZ/break/dayBreakStat')
export const parkFrameJoints = joints('mod/YQZ/break/dayBreakStat', true)

const rates = (path: string, withHours: boolean) => definePage<ShiftKeys | 'shiftSchedule'>(path, {
  title: 'thousandBreak.title',
  load: () => import('./pages/BreakRates.vue'),
  props: { withHours },
})

export const breakRates = rates('mod/XSZZ/break/thousandBreakStat', true)
export const parkBreakRates = rates('mod/YQZ/break/thousandBreakStat', false)

// Pages with the end breaks over time

export const breakHistory = definePage<'factoryCode'>('mod/XSZZ/break/fineSpinningBreakHistory', {
  title: 'fineSpinningBreak.historyPageTitle',
  load: () => import('./pages/BreakHistory.vue'),
})

export const breakTrend = definePage<'workStartTime'>('mod/XSZZ/break/breakTrend', {
  title: 'breakTrend.title',
  load: () => import('./pages/BreakTrend.vue'),
})
export const parkBreakTrend = definePage<'factoryCode'>('mod/YQZ/break/breakTrend', {
  title: 'breakTrend.title',
  load: () => import('./pages/ParkBreakTrend.vue'),
})

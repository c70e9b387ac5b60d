import { definePage } from '@/core'
import type { TextKey } from '@/texts'

type ShiftKeys = 'selectedShiftValue' | 'shiftSource' | 'factoryCode'

// The broken ends of a shift, frame by frame

export interface Overview {
  /** Which shifts there are to choose from, where the opener doesn't say it. */
  shiftSource?: 'global' | 'generated'
  byPartition?: boolean
  /** What the back end is asked with. */
  type?: number
  /** Both sides of a frame as one figure. */
  sidesAsOne?: boolean
  /** Only what the roving changer answers for. */
  forChanger?: boolean
}

const overview = (path: string, props: Overview) => definePage<ShiftKeys | 'shiftSchedule'>(path, {
  title: 'fineSpinningBreak.pageTitle',
  load: () => import('./pages/BreakOverview.vue'),
  props: { ...props },
})

export const breakOverview = overview('mod/XSZZ/break/fineSpinningBreakList', { byPartition: true })
export const parkBreakOverview = overview('mod/YQZ/break/fineSpinningBreakList', { shiftSource: 'global', type: 1 })
export const foremanBreakOverview = overview('mod/WXGDZ/break/fineSpinningBreakList', { shiftSource: 'generated', sidesAsOne: true })
export const changerBreakOverview = overview('mod/HSG/break/fineSpinningBreakList', { shiftSource: 'generated', type: 1, forChanger: true })

// The spindles behind its figures, of all frames or of one

const spindles = (path: string, title: TextKey) => definePage<ShiftKeys | 'machineNum'>(path, { title })

export const startBreaks = spindles('mod/XSZZ/break/startBreakDetail', 'fineSpinningBreak.luoshaStartBreak')
export const emptySpindles = spindles('mod/XSZZ/break/emptySpindleDetail', 'fineSpinningBreak.emptySpindleTitle')
export const laggingSpindles = spindles('mod/XSZZ/break/laggingSpindleDetail', 'fineSpinningBreak.laggingSpindleTitle')
export const weakTwistSpindles = spindles('mod/XSZZ/break/weakTwistSpindleDetail', 'fineSpinningBreak.weakTwistSpindleTitle')

export const breakHistory = definePage<'factoryCode'>('mod/XSZZ/break/fineSpinningBreakHistory', { title: 'fineSpinningBreak.historyPageTitle' })

/** What went wrong on single spindles of a machine, back to the shift before the last: opened with `spindleHistoryOf`. */
export const spindleHistory = definePage<'machines' | 'workStartTime' | 'lastStartTime'>('mod/spindle/laggingSpindleHistory', {
  title: 'spindle_module.laggingSpindleStatistics',
})
